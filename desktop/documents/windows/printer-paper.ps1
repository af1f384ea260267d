# Answers the kind of paper that the printer BORVIK_PRINTER (the default one when empty) is set to.
$ErrorActionPreference = 'Stop'
Add-Type -AssemblyName System.Drawing
$settings = New-Object System.Drawing.Printing.PrinterSettings
if ($env:BORVIK_PRINTER) { $settings.PrinterName = $env:BORVIK_PRINTER }
"$($settings.DefaultPageSettings.PaperSize.Kind)"
