// Requests over the network. The answer comes on the event thread, when no finger is on the screen: it may draw
// anew what the finger is on. Certificates are checked; plain http works for a loopback address only. Addresses are
// never printed, since they may carry a token.
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace engine::net {

struct Request {
    std::string method = "GET"; // GET, POST, PUT, PATCH, DELETE
    std::string address;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;
    std::string upload;   // this file of the documents is the body
    std::string download; // the body of the answer becomes this file of the documents, when the status is 2xx
    double timeout = 30;  // seconds
};

struct Answer {
    int status = 0; // 0: there was no answer; 4xx and 5xx are answers
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
    bool arrived() const { return status != 0; }
    bool good() const { return status >= 200 && status < 300; }
};

using Call = int;
Call send(Request request, std::function<void(const Answer&)> answer);
void cancel(Call call); // its function isn't called any more

void later(std::function<void()> work); // calls it as an answer comes

// For what takes longer than a frame: it works on the network's thread, and its result comes as answers do.
void beside(std::function<std::string()> work, std::function<void(const std::string& result)> done);

// Tests answer in place of the network.
void setResponder(std::function<Answer(const Request&)> responder);

} // namespace engine::net
