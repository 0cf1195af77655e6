#include "engine/net.h"

#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/time.h"

#include <arpa/inet.h>
#include <atomic>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using namespace engine;

namespace {

// Answers one request after the other: the first line, headers and body come back as the answer's body.
class Server {
public:
    Server() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(socket_, (sockaddr*)&address, size) || listen(socket_, 8)) throw std::runtime_error("no socket");
        getsockname(socket_, (sockaddr*)&address, &size);
        port_ = ntohs(address.sin_port);
        thread_ = std::thread([this] { serve(); });
    }
    ~Server() {
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }
    std::string at(const std::string& path) { return "http://127.0.0.1:" + std::to_string(port_) + path; }
    std::atomic<int> silent = 0; // requests that it took and didn't answer

private:
    void serve() {
        timeval patience{.tv_usec = 200'000}; // for the next request on a line that stays open
        for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) {
            while (answer(client)) setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        }
    }
    // Whether the line stays open.
    bool answer(int client) {
        std::string request;
        char bytes[4096];
        auto whole = [&] {
            size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
            if (head == std::string::npos) return false;
            return request.size() >= head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
        };
        while (!whole())
            if (ssize_t got = read(client, bytes, sizeof bytes); got > 0)
                request.append(bytes, size_t(got));
            else
                return false;
        if (request.find("/silent") != std::string::npos) {
            silent++;
            return false;
        }
        bool stays = request.find("/open") != std::string::npos;
        std::string status = request.find("/missing") != std::string::npos ? "404 Not Found" : "200 OK";
        std::string answer = "HTTP/1.1 " + status +
                             "\r\nX-Kind: echo\r\nContent-Length: " + std::to_string(request.size()) +
                             (stays ? "" : "\r\nConnection: close") + "\r\n\r\n" + request;
        return write(client, answer.data(), answer.size()) > 0 && stays;
    }
    int socket_ = socket(AF_INET, SOCK_STREAM, 0), port_ = 0;
    std::thread thread_;
};

struct Net : testing::Test {
    Server server;
    Net() { inside::startOver(); }

    net::Answer ask(net::Request request) {
        std::optional<net::Answer> answer;
        net::send(std::move(request), [&](const net::Answer& arrived) { answer = arrived; });
        EXPECT_FALSE(answer) << "it comes later, never from within the call";
        for (int i = 0; i < 500 && !answer; i++) {
            inside::runUntil(clock::running() + 20);
            usleep(10000);
        }
        return answer.value_or(net::Answer{.status = -1});
    }
};

} // namespace

TEST_F(Net, CarriesMethodHeadersAndBodyBothWays) {
    net::Answer answer = ask({.method = "PATCH",
                              .address = server.at("/song?id=1"),
                              .headers = {{"X-Token", "abc\r\nX-Evil: 1"}},
                              .body = "{\"a\":1}"});
    EXPECT_TRUE(answer.good());
    EXPECT_TRUE(answer.body.starts_with("PATCH /song?id=1 ")) << answer.body;
    EXPECT_TRUE(answer.body.ends_with("\r\n\r\n{\"a\":1}"));
    EXPECT_EQ(answer.body.find("\nX-Evil"), std::string::npos);
    EXPECT_EQ(answer.headers.front(), (std::pair<std::string, std::string>("X-Kind", "echo")));
    EXPECT_EQ(ask({.address = server.at("/missing")}).status, 404);
}

TEST_F(Net, NoAnswerIsACaseOfItsOwn) {
    EXPECT_EQ(ask({.address = server.at("/silent")}).status, 0);
    EXPECT_EQ(ask({.address = "http://127.0.0.1:1/"}).status, 0);
    EXPECT_EQ(ask({.address = "http://192.0.2.1/"}).status, 0) << "unencrypted, to another machine";
    EXPECT_EQ(ask({.address = "file:///etc/passwd"}).status, 0);
    EXPECT_EQ(ask({.address = server.at("/"), .upload = "isn't there"}).status, 0);
}

// The server may have done it, though its answer is lost: an order would be made twice.
TEST_F(Net, WhatChangesSomethingIsSentOnce) {
    EXPECT_TRUE(ask({.address = server.at("/open")}).good());
    EXPECT_EQ(ask({.method = "PATCH", .address = server.at("/silent"), .body = "{}"}).status, 0);
    EXPECT_EQ(server.silent, 1);
}

TEST_F(Net, FilesGoUpAndDown) {
    files::setFolder("documents", testing::TempDir() + "net");
    files::write("photo.jpg", std::string("\xFF\xD8\0photo", 8));
    net::Answer answer =
        ask({.method = "PUT", .address = server.at("/a"), .upload = "photo.jpg", .download = "got"});
    EXPECT_TRUE(answer.good());
    EXPECT_TRUE(files::read("got")->ends_with(std::string("\xFF\xD8\0photo", 8)));
    EXPECT_EQ(ask({.address = server.at("/missing"), .download = "none"}).status, 404);
    EXPECT_FALSE(files::exists("none"));
}

TEST_F(Net, CancelledCallsStaySilentAndTestsCanAnswer) {
    int answers = 0;
    net::cancel(net::send({.address = server.at("/")}, [&](const net::Answer&) { answers++; }));
    net::setResponder([](const net::Request& request) { return net::Answer{200, request.address}; });
    EXPECT_EQ(ask({.address = "https://example.invalid/x"}).body, "https://example.invalid/x");
    net::setResponder({});
    EXPECT_EQ(ask({.address = server.at("/")}).status, 200);
    EXPECT_EQ(answers, 0);
}

TEST_F(Net, AnAnswerWaitsUntilTheFingerHasLeft) {
    int answers = 0;
    inside::finger(Touch::BEGAN, 1, 10, 10);
    net::send({.address = server.at("/")}, [&](const net::Answer&) { answers++; });
    net::later([&] { answers++; });
    for (int i = 0; i < 20; i++) {
        inside::runUntil(clock::running() + 20);
        usleep(10000);
    }
    EXPECT_EQ(answers, 0);
    inside::finger(Touch::ENDED, 1, 10, 10);
    EXPECT_EQ(ask({.address = server.at("/")}).status, 200);
    EXPECT_EQ(answers, 2);
}
