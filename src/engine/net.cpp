// One thread carries all requests side by side; the event thread looks for their answers while any is under way.
#include "engine/net.h"

#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/time.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <curl/curl.h>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

namespace engine::net {

namespace {

constexpr double LOOK = 20; // milliseconds between two looks for answers

struct Job {
    Call call = 0;
    Request request;
    std::function<std::string()> work; // in place of a request
    Answer answer;
    std::atomic<bool> cancelled = false;
    curl_slist* headers = nullptr;
    ~Job() { curl_slist_free_all(headers); }
};

size_t takeBody(char* data, size_t, size_t size, void* job) {
    static_cast<Job*>(job)->answer.body.append(data, size);
    return size;
}

size_t takeHeader(char* data, size_t, size_t size, void* job) {
    std::string line(data, size);
    auto& headers = static_cast<Job*>(job)->answer.headers;
    if (line.starts_with("HTTP/")) headers.clear(); // of the last answer on the way, after redirections
    line.erase(line.find_last_not_of("\r\n ") + 1);
    if (size_t colon = line.find(':'); colon != std::string::npos) {
        size_t value = std::min(line.find_first_not_of(' ', colon + 1), line.size());
        headers.emplace_back(line.substr(0, colon), line.substr(value));
    }
    return size;
}

int goOn(void* job, curl_off_t, curl_off_t, curl_off_t, curl_off_t) { return static_cast<Job*>(job)->cancelled; }

// Everything travels encrypted, except to this machine itself.
bool mayBeAsked(const std::string& address) {
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0)) return false;
    auto part = [&](CURLUPart which) {
        char* text = nullptr;
        std::string result = curl_url_get(url.get(), which, &text, 0) ? "" : text;
        curl_free(text);
        return result;
    };
    std::string scheme = part(CURLUPART_SCHEME), host = part(CURLUPART_HOST);
    return scheme == "https" ||
           (scheme == "http" && (host == "localhost" || host == "127.0.0.1" || host == "[::1]"));
}

CURL* prepare(Job& job) {
    const Request& request = job.request;
    CURL* curl = curl_easy_init();
    auto set = [&](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
    set(CURLOPT_URL, request.address.c_str());
    set(CURLOPT_PRIVATE, &job);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_PROTOCOLS_STR, "https,http");
    set(CURLOPT_TIMEOUT_MS, long(std::max(0.001, request.timeout) * 1000));
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_WRITEFUNCTION, takeBody);
    set(CURLOPT_WRITEDATA, &job);
    set(CURLOPT_HEADERFUNCTION, takeHeader);
    set(CURLOPT_HEADERDATA, &job);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, goOn);
    set(CURLOPT_XFERINFODATA, &job);
    if (request.method != "GET") {
        set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        set(CURLOPT_POSTFIELDS, request.body.c_str());
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
        set(CURLOPT_FRESH_CONNECT, 1L); // curl would send again what breaks on an older line: it may be done twice
    } else if (request.headers.empty()) {
        // Only what carries no headers is sent elsewhere when the server says so: they may hold a key.
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 5L);
        set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    }
    for (const auto& [name, value] : request.headers) {
        std::string line = name + (value.empty() ? ";" : ": " + value);
        std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; }); // a value can't begin another header
        job.headers = curl_slist_append(job.headers, line.c_str());
    }
    if (request.method != "GET") job.headers = curl_slist_append(job.headers, "Expect:");
    set(CURLOPT_HTTPHEADER, job.headers);
    return curl;
}

class Worker {
public:
    ~Worker() {
        stopping_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
        curl_multi_cleanup(multi_);
    }

    void send(std::shared_ptr<Job> job) {
        std::lock_guard lock(mutex_);
        open_++;
        fresh_.push_back(std::move(job));
        curl_multi_wakeup(multi_);
    }

    std::deque<std::shared_ptr<Job>> takeFinished() {
        std::lock_guard lock(mutex_);
        return std::exchange(finished_, {});
    }

    void await() {
        std::unique_lock lock(mutex_);
        ended_.wait(lock, [this] { return open_ == 0; });
    }

private:
    std::deque<std::shared_ptr<Job>> takeFresh() {
        std::lock_guard lock(mutex_);
        return std::exchange(fresh_, {});
    }

    void finish(std::shared_ptr<Job> job) {
        std::lock_guard lock(mutex_);
        finished_.push_back(std::move(job));
        if (--open_ == 0) ended_.notify_all();
    }

    void run() {
        std::map<CURL*, std::shared_ptr<Job>> running;
        while (!stopping_) {
            for (auto& job : takeFresh()) {
                if (job->work) {
                    job->answer.body = job->work();
                    finish(std::move(job));
                    continue;
                }
                CURL* curl = prepare(*job);
                curl_multi_add_handle(multi_, curl);
                running[curl] = std::move(job);
            }
            int active = 0, waiting = 0;
            curl_multi_perform(multi_, &active);
            while (CURLMsg* message = curl_multi_info_read(multi_, &waiting)) {
                if (message->msg != CURLMSG_DONE) continue;
                CURL* curl = message->easy_handle;
                long status = 0;
                if (message->data.result == CURLE_OK) curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
                auto job = running.extract(curl).mapped();
                job->answer.status = int(status);
                if (!status) job->answer = {}; // half an answer is none
                curl_multi_remove_handle(multi_, curl);
                curl_easy_cleanup(curl);
                finish(std::move(job));
            }
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
        for (auto& [curl, job] : running) {
            curl_multi_remove_handle(multi_, curl);
            curl_easy_cleanup(curl);
        }
    }

    std::mutex mutex_;
    std::condition_variable ended_;
    std::deque<std::shared_ptr<Job>> fresh_, finished_;
    int open_ = 0; // calls that have not ended
    std::atomic<bool> stopping_ = false;
    CURLM* multi_ = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    std::thread thread_{[this] { run(); }};
};

Worker& worker() {
    static Worker worker;
    return worker;
}

struct Waiting {
    std::shared_ptr<Job> job;
    std::function<void(const Answer&)> answer;
    uint64_t asker = inside::ownerNow(); // the scene
};

std::map<Call, Waiting> waiting;
std::function<Answer(const Request&)> responder;
Call lastCall = 0;
Timer look = 0;

void deliver(Call call, Answer answer) {
    auto found = waiting.extract(call);
    if (!found) return; // cancelled
    const Request& request = found.mapped().job->request;
    if (!request.download.empty() && answer.good()) {
        if (!files::write(request.download, answer.body)) answer.status = 0;
        answer.body.clear();
    }
    const Waiting& asked = found.mapped();
    if (asked.answer) inside::call(asked.asker, "an answer", [&] { asked.answer(answer); });
}

// Each answer has a timer of its own, so that one whose function fails doesn't hold up the others.
void lookForAnswers() {
    if (inside::inHand()) return;
    for (auto& job : worker().takeFinished())
        later([job] { deliver(job->call, std::move(job->answer)); }); // a finger may come before it
    if (waiting.empty()) engine::cancel(std::exchange(look, 0));
}

void carry(std::shared_ptr<Job> job) {
    worker().send(std::move(job));
    if (!look)
        look = every(
            LOOK, 0, [](int) { lookForAnswers(); }, Owner::NONE);
}

} // namespace

Call send(Request request, std::function<void(const Answer&)> answer) {
    auto job = std::make_shared<Job>();
    Call call = job->call = ++lastCall;
    job->request = std::move(request);
    waiting[call] = {job, std::move(answer)};
    if (responder) {
        after(
            1, [=] { deliver(call, responder ? responder(job->request) : Answer{}); }, Owner::NONE);
        return call;
    }
    std::optional<std::string> file;
    if (!job->request.upload.empty()) file = files::read(job->request.upload);
    if (!mayBeAsked(job->request.address) || (!job->request.upload.empty() && !file)) {
        after(
            1, [=] { deliver(call, {}); }, Owner::NONE);
        return call;
    }
    if (file) job->request.body = std::move(*file);
    carry(job);
    return call;
}

void cancel(Call call) {
    auto found = waiting.find(call);
    if (found == waiting.end()) return;
    found->second.job->cancelled = true;
    waiting.erase(found);
}

void later(std::function<void()> work) {
    auto call = [work = std::move(work)] { inside::inHand() ? later(work) : work(); };
    after(inside::inHand() ? LOOK : 1, call, Owner::NONE);
}

void beside(std::function<std::string()> work, std::function<void(const std::string&)> done) {
    auto job = std::make_shared<Job>();
    job->call = ++lastCall;
    job->work = std::move(work);
    waiting[job->call] = {job, [done = std::move(done)](const Answer& answer) { done(answer.body); }};
    carry(job);
}

void setResponder(std::function<Answer(const Request&)> changed) { responder = std::move(changed); }

} // namespace engine::net

void engine::inside::forgetCalls() {
    for (auto& [call, waiting] : net::waiting) waiting.job->cancelled = true;
    net::waiting.clear();
    net::look = 0;
}

void engine::inside::awaitCalls() { net::worker().await(); }
