// As much of a web server as the services need: it listens on this machine only, and answers side by side.
#pragma once

#include <array>
#include <atomic>
#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <optional>
#include <semaphore.h>
#include <string>
#include <thread>

namespace backend {

struct Request {
    std::string method, path;                          // without the query
    std::map<std::string, std::string> query, headers; // headers by their names in lower case
    std::string body;
};
struct Response {
    int status = 200;
    std::string body, type = "application/json";
};
// No response: the connection just ends.
using Handler = std::function<std::optional<Response>(const Request&)>;

std::string decode(const std::string& text);                        // "%20" and "+"
std::map<std::string, std::string> fields(const std::string& text); // "a=1&b=2"

class HttpServer {
public:
    HttpServer(int port, Handler handler); // port 0: any that is free. Throws when it can't have it.
    ~HttpServer();
    int port() const { return port_; }

private:
    struct Connection {
        int socket;
        bool waits = true; // for its client, to send or to take more
        size_t holds = 0;  // bytes of its request or answer
        bool ended = false;
    };
    struct Turns { // of one client
        Turns() { sem_init(&free, 0, 4); }
        sem_t free;
    };
    void accept();
    bool makeRoom();
    void answer(Connection& client);
    bool waits(Connection& client, bool on); // false when it has ended meanwhile
    void holds(Connection& client, size_t bytes);
    static void dismiss(Connection& client);
    Handler handler_;
    int socket_ = -1, port_ = 0;
    std::atomic<bool> stopping_ = false;
    std::mutex mutex_;
    std::list<Connection> open_; // oldest first
    std::array<Turns, 4096> turns_;
    std::thread thread_;
};

} // namespace backend
