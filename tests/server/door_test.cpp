// The server against visitors who take their time, or bring more than it can hold.
#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>

#include "tests/server/two_machines.h"

class Door : public TwoMachines {
 protected:
  int port() { return std::atoi(address.substr(address.rfind(':') + 1).c_str()); }
  // Opens a bare connection, sends the words as they are and returns the socket, which the caller
  // closes. MSG_NOSIGNAL makes sending to a closed connection an error instead of a signal that
  // would end the test.
  int knock(const std::string& words = "") {
    int line = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in to{AF_INET, htons(uint16_t(port())), {htonl(INADDR_LOOPBACK)}, {}};
    connect(line, reinterpret_cast<sockaddr*>(&to), sizeof to);
    send(line, words.data(), words.size(), MSG_NOSIGNAL);
    return line;
  }
  // Also true when the server hangs up, since poll() reports the end of a connection as something
  // to read.
  static bool answers(int line, int milliseconds) {
    pollfd one{line, POLLIN, 0};
    return poll(&one, 1, milliseconds) > 0;
  }
  const std::string question = "GET /api/tank/getservertime HTTP/1.1\r\nHost: here\r\n\r\n";
};

TEST_F(Door, TakesNoMoreThanItCanHold) {
  const std::string part(1 << 16, 'x'), post = "POST /api/x HTTP/1.1\r\nHost: here\r\n";
  // Four requests that never end: a body without a length, a chunk said to have 0xfffffff bytes
  // (about 268 million), an address and a header line. The server has to hang up, which makes
  // send() fail, before 64 MiB have gone through in parts of 64 KiB.
  for (const std::string& begun :
       {post + "\r\n", post + "Transfer-Encoding: chunked\r\n\r\nfffffff\r\n", std::string("GET /"), post + "A: "}) {
    int line = knock(begun);
    size_t taken = 0;
    while (taken < 64 << 20 && send(line, part.data(), part.size(), MSG_NOSIGNAL) > 0) taken += part.size();
    EXPECT_LT(taken, 64u << 20) << begun;
    close(line);
  }
}

TEST_F(Door, IsntHeldByThoseWhoSayNothing) {
  std::vector<int> silent;
  // Half of the 600 say nothing at all, the other half begin a request and leave its headers open.
  // A proper question must still be answered within two seconds.
  for (int i = 0; i < 600; ++i) silent.push_back(knock(i % 2 ? "GET / HTTP/1.1\r\n" : ""));
  int line = knock(question);
  EXPECT_TRUE(answers(line, 2000));
  close(line);
  EXPECT_TRUE(answers(silent.back(), 8000)) << "it is never sent away";
  for (int each : silent) close(each);
}

TEST_F(Door, BelongsToOneServer) {
  auto game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quelmora";
  // The folder is another one, so only the port is in dispute. A second server that stayed up
  // would be ended by timeout, whose status is 124 and not 1.
  std::string second = "timeout 5 " + game.string() + " --serve " + std::to_string(port()) + " --data " + folders[1].path + " 2>/dev/null";
  EXPECT_EQ(WEXITSTATUS(std::system(second.c_str())), 1);
}
