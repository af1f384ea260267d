import { run, runPowerShell } from './run';

const APPLE_SCRIPT = `on run argv
  display alert (item 1 of argv) message (item 2 of argv) as critical
end run`;

/** The last option has Windows itself draw the box: the first window of a hidden process would be hidden too. */
const WINDOWS_SCRIPT = `Add-Type -AssemblyName System.Windows.Forms
[void][System.Windows.Forms.MessageBox]::Show(
  $env:BORVIK_TEXT, $env:BORVIK_TITLE, 'OK', 'Error', 'Button1', 'DefaultDesktopOnly')`;

/** Each Linux desktop has its own message box program. */
const LINUX_SCRIPT = `if command -v zenity; then exec zenity --error --no-markup --title "$1" --text "$2"
elif command -v kdialog; then exec kdialog --title "$1" --error "$2"
else exec xmessage -center -title "$1" "$2"; fi`;

/** The system's own message box, which needs no browser. Done when the user has closed it. */
export async function showError(title: string, text: string): Promise<void> {
  if (process.platform === 'win32') await runPowerShell(WINDOWS_SCRIPT, { BORVIK_TITLE: title, BORVIK_TEXT: text });
  else if (process.platform === 'darwin') await run('osascript', ['-e', APPLE_SCRIPT, title, text]);
  else await run('sh', ['-c', LINUX_SCRIPT, 'sh', title, text]);
}
