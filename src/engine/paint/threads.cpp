/*
 * Spreads the calls of one job over a fixed set of helper threads and the calling thread. A run
 * publishes the job under the mutex and raises the round number. Caller and helpers then draw
 * indices from one atomic counter until they run out. The run returns once each helper has
 * reported back, so the job need not outlive the call.
 */
#include "engine/paint/threads.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

namespace {

class Pool {
public:
    ~Pool() { resize(0); }

    void resize(int helpers) {
        {
            std::lock_guard lock(mutex_);
            ending_ = true;
        }
        wake_.notify_all();
        for (std::thread& thread : threads_) thread.join();
        threads_.clear();
        ending_ = false;
        // A new thread starts with the present round as seen, or it would wake for an old one
        // whose work is gone.
        for (int i = 0; i < helpers; i++) threads_.emplace_back([this, seen = round_] { help(seen); });
    }

    void run(size_t count, const std::function<void(size_t)>& work) {
        if (threads_.empty() || count < 2) {
            for (size_t i = 0; i < count; i++) work(i);
            return;
        }
        {
            std::lock_guard lock(mutex_);
            work_ = &work;
            count_ = count;
            next_ = 0;
            // A helper that wakes too late to get an index still counts, as it reads work_ and
            // count_.
            busy_ = threads_.size();
            round_++;
        }
        wake_.notify_all();
        share();
        std::unique_lock lock(mutex_);
        done_.wait(lock, [&] { return busy_ == 0; });
    }

private:
    void share() {
        // The counter may pass count_ by one for each thread; the next run resets it.
        for (size_t i; (i = next_++) < count_;) (*work_)(i);
    }

    void help(uint64_t seen) { // the last round that it took part in
        std::unique_lock lock(mutex_);
        for (;; seen = round_) {
            wake_.wait(lock, [&] { return ending_ || round_ != seen; });
            if (ending_) return;
            lock.unlock();
            share();
            lock.lock();
            if (--busy_ == 0) done_.notify_one();
        }
    }

    std::vector<std::thread> threads_;
    std::mutex mutex_;
    std::condition_variable wake_, done_;
    const std::function<void(size_t)>* work_ = nullptr;
    std::atomic<size_t> next_{0};
    size_t count_ = 0, busy_ = 0;
    uint64_t round_ = 0;
    bool ending_ = false;
};

// hardware_concurrency may answer 0 when it doesn't know, which becomes 1.
int usual() { return std::clamp(int(std::thread::hardware_concurrency()), 1, 4); }

Pool& pool() {
    static Pool pool;
    static bool started = (pool.resize(usual() - 1), true);
    (void)started;
    return pool;
}

} // namespace

void inParallel(size_t count, const std::function<void(size_t index)>& work) { pool().run(count, work); }
void setThreads(int count) { pool().resize((count > 0 ? count : usual()) - 1); }

} // namespace engine
