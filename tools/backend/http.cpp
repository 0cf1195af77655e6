#include "backend/http.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cstring>
#include <netinet/in.h>
#include <stdexcept>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace backend {

static constexpr size_t LONGEST_HEAD = 32 << 10, LONGEST_BODY = 1 << 20;
static constexpr size_t MOST_CONNECTIONS = 256, FAIR = 600'000; // bytes: a part of a save, and some more
static constexpr size_t MOST_HELD = MOST_CONNECTIONS * FAIR;    // by all together, 154 MB
static constexpr int PATIENCE = 15;                             // seconds

std::string decode(const std::string& text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); i++) {
        auto digit = [&](size_t at) { return at < text.size() && std::isxdigit((unsigned char)text[at]); };
        if (text[i] == '%' && digit(i + 1) && digit(i + 2)) {
            plain += char(std::stoi(text.substr(i + 1, 2), nullptr, 16));
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

std::map<std::string, std::string> fields(const std::string& text) {
    std::map<std::string, std::string> found;
    for (size_t at = 0; at < text.size();) {
        size_t end = std::min(text.find('&', at), text.size()), equals = std::min(text.find('=', at), end);
        found[decode(text.substr(at, equals - at))] =
            equals < end ? decode(text.substr(equals + 1, end - equals - 1)) : "";
        at = end + 1;
    }
    return found;
}

HttpServer::HttpServer(int port, Handler handler) : handler_(std::move(handler)) {
    socket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int yes = 1;
    setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (bind(socket_, reinterpret_cast<sockaddr*>(&address), size) || listen(socket_, 4096)) {
        close(socket_);
        throw std::runtime_error("port " + std::to_string(port) + " can't be had");
    }
    getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { accept(); });
}

HttpServer::~HttpServer() {
    stopping_ = true;
    shutdown(socket_, SHUT_RDWR);
    thread_.join();
    close(socket_);
    auto ended = [this] {
        std::lock_guard lock(mutex_);
        for (const Connection& each : open_) // whoever is being answered gets it all
            shutdown(each.socket, SHUT_RD);
        return open_.empty();
    };
    while (!ended()) usleep(1000);
}

// Clients that say nothing, or little by little, keep nobody out: the one who has taken longest gives way.
bool HttpServer::makeRoom() {
    std::lock_guard lock(mutex_);
    if (open_.size() < MOST_CONNECTIONS) return true;
    auto slowest = std::ranges::find(open_, true, &Connection::waits);
    if (slowest == open_.end()) return false;
    dismiss(*slowest);
    return true;
}
void HttpServer::dismiss(Connection& client) {
    shutdown(client.socket, SHUT_RDWR); // its thread closes it
    client = {.socket = client.socket, .waits = false, .ended = true};
}
bool HttpServer::waits(Connection& client, bool on) {
    std::lock_guard lock(mutex_);
    client.waits = on && !client.ended;
    return !client.ended && !stopping_;
}

// Where all hold too much together, somebody has more than a fair part: of those, again, who has taken longest.
void HttpServer::holds(Connection& client, size_t bytes) {
    std::lock_guard lock(mutex_);
    client.holds = bytes;
    size_t all = 0;
    for (const Connection& each : open_) all += each.holds;
    for (Connection& each : open_) {
        if (all <= MOST_HELD) return;
        if (!each.waits || each.holds <= FAIR) continue;
        all -= each.holds;
        dismiss(each);
    }
}

void HttpServer::accept() {
    while (!stopping_) {
        int client = accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
        if (client < 0) {
            if (!stopping_) usleep(10000);
            continue;
        }
        if (!makeRoom()) {
            close(client);
            continue;
        }
        std::unique_lock lock(mutex_);
        auto place = open_.insert(open_.end(), {client});
        lock.unlock();
        auto end = [this, place] {
            std::lock_guard lock(mutex_);
            close(place->socket);
            open_.erase(place);
        };
        try {
            std::thread([this, place, end] {
                try {
                    answer(*place);
                } catch (const std::exception&) { // a request that makes no sense gets no answer
                }
                end();
            }).detach();
        } catch (const std::system_error&) { // the machine has no thread left
            end();
        }
    }
}

void HttpServer::answer(Connection& connection) {
    const int client = connection.socket;
    timeval patience{PATIENCE, 0};
    setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    setsockopt(client, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
    std::string text;
    char bytes[65536];
    auto more = [&] {
        ssize_t got = stopping_ ? 0 : recv(client, bytes, sizeof bytes, 0);
        if (got <= 0) return false;
        text.append(bytes, size_t(got));
        holds(connection, text.size());
        return true;
    };
    size_t head;
    while ((head = text.find("\r\n\r\n")) == std::string::npos)
        if (text.size() > LONGEST_HEAD || !more()) return;

    Request request;
    size_t end = text.find("\r\n"), space = text.find(' '), second = text.find(' ', space + 1);
    if (space > end || second > end) return;
    request.method = text.substr(0, space);
    std::string target = text.substr(space + 1, second - space - 1);
    size_t question = std::min(target.find('?'), target.size());
    request.path = decode(target.substr(0, question));
    if (question < target.size()) request.query = fields(target.substr(question + 1));
    for (size_t at = end + 2; at < head;) {
        size_t stop = text.find("\r\n", at), colon = text.find(':', at);
        if (colon < stop) {
            std::string name = text.substr(at, colon - at);
            std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
            size_t value = std::min(text.find_first_not_of(' ', colon + 1), stop);
            request.headers[name] = text.substr(value, stop - value);
        }
        at = stop + 2;
    }
    const std::string& length = request.headers["content-length"];
    if (length.size() > 9 || !std::ranges::all_of(length, [](unsigned char c) { return std::isdigit(c); })) return;
    size_t size = length.empty() ? 0 : std::stoul(length);
    std::optional<Response> response;
    if (size > LONGEST_BODY) {
        response = Response{413, R"({"error":"Too large"})"};
    } else {
        text.reserve(head + 4 + size + sizeof bytes); // growing step by step it would take up to twice as much
        while (text.size() < head + 4 + size)
            if (!more()) return;
        text.resize(head + 4 + size);
        text.erase(0, head + 4);
        request.body = std::move(text);
        // Whoever asks for hundreds of things at a time waits behind himself.
        auto token = request.query.find("auth");
        const std::string& who = token == request.query.end() ? request.headers["x-forwarded-for"] : token->second;
        sem_t& turn = turns_[std::hash<std::string>()(who) % turns_.size()].free;
        sem_wait(&turn);
        if (waits(connection, false)) response = handler_(request);
        sem_post(&turn);
        request = {};
        waits(connection, true);
    }
    if (!response) return;
    holds(connection, response->body.size());
    auto sends = [&](const std::string& part, int more) {
        for (size_t sent = 0; sent < part.size();) {
            ssize_t count = send(client, part.data() + sent, part.size() - sent, MSG_NOSIGNAL | more);
            if (count <= 0) return false;
            sent += size_t(count);
        }
        return true;
    };
    sends("HTTP/1.1 " + std::to_string(response->status) + " -\r\nContent-Type: " + response->type +
              "\r\nContent-Length: " + std::to_string(response->body.size()) + "\r\nConnection: close\r\n\r\n",
          MSG_MORE) &&
        sends(response->body, 0);
}

} // namespace backend
