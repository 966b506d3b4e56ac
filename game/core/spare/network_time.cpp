/*
 * Asks a time server over UDP and turns its 48-byte answer into a DateTime. A failed lookup,
 * socket, send or receive ends in utcNow(), so the caller cannot tell a fallback from an answer.
 */
#include "game/core/spare/network_time.h"
#include <netdb.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

namespace Game {

DateTime DateTimeUtils::GetNetworkTime(const std::string& server, int port, float timeout) {
  addrinfo wanted{}, *found = nullptr;
  wanted.ai_socktype = SOCK_DGRAM;
  if (getaddrinfo(server.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0) return utcNow();
  std::uint8_t message[48] = {27};  // version 3, from a client
  bool isAnswered = false;
  if (int link = ::socket(found->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0); link >= 0) {
    // Splits the seconds: 2.5 becomes 2 s and 500000 µs.
    timeval limit{time_t(timeout), suseconds_t((timeout - std::floor(timeout)) * 1e6f)};
    setsockopt(link, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit);
    // On a datagram socket connect only fixes the peer, so send and recv need no address. The
    // answer overwrites the request.
    isAnswered = connect(link, found->ai_addr, found->ai_addrlen) == 0 &&
                 send(link, message, sizeof message, 0) == sizeof message &&
                 recv(link, message, sizeof message, 0) == sizeof message;
    close(link);
  }
  freeaddrinfo(found);
  if (!isAnswered) return utcNow();
  // Four bytes, highest first, widened so that the products below fit.
  auto word = [&](int at) {
    return std::int64_t(message[at]) << 24 | std::int64_t(message[at + 1]) << 16 | std::int64_t(message[at + 2]) << 8 |
           message[at + 3];
  };
  // The second word counts 1/2^32 seconds: 0x80000000 * 1000 >> 32 is 500 ms.
  std::int64_t milliseconds = word(40) * 1000 + (word(44) * 1000 >> 32);  // since 1900
  return {DateTime::of(1900, 1, 1).ticks + milliseconds * (DateTime::second / 1000)};
}

}  // namespace Game
