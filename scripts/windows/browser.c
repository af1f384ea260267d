/*
 * The program's browser on Windows: passes its switches on, and joins the pipes 3 and 4 to a socket.
 * At the socket's other end, browser-relay.mjs runs this machine's Chromium.
 */
#include <winsock2.h>
#include <windows.h>
#include <io.h>
#include <stdlib.h>

static SOCKET relay;
static char orders[65536], answers[65536], switches[100000];

static DWORD WINAPI passOrders(LPVOID unused) {
  DWORD length;
  while (ReadFile((HANDLE)_get_osfhandle(3), orders, sizeof orders, &length, 0) && length)
    for (DWORD at = 0; at < length;) {
      int sent = send(relay, orders + at, length - at, 0);
      if (sent <= 0) return 0;
      at += sent;
    }
  return shutdown(relay, SD_SEND);
}

int main(void) {
  WSADATA sockets;
  WSAStartup(0x202, &sockets);
  struct sockaddr_in address = {.sin_family = AF_INET, .sin_port = htons(atoi(getenv("RELAY_PORT")))};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  relay = socket(AF_INET, SOCK_STREAM, 0);
  if (connect(relay, (void *)&address, sizeof address)) return 3;

  int at = 0, count;
  LPWSTR *given = CommandLineToArgvW(GetCommandLineW(), &count);
  for (int i = 1; i < count; i++)
    at += WideCharToMultiByte(CP_UTF8, 0, given[i], -1, switches + at, sizeof switches - at - 2, 0, 0);
  switches[at++] = 1;
  send(relay, switches, at, 0);

  CreateThread(0, 0, passOrders, 0, 0, 0);
  int length;
  DWORD written;
  while ((length = recv(relay, answers, sizeof answers, 0)) > 0)
    for (int at = 0; at < length; at += written)
      if (!WriteFile((HANDLE)_get_osfhandle(4), answers + at, length - at, &written, 0)) ExitProcess(0);
  ExitProcess(0);
}
