// A web server inside the test itself. What it has is added before it opens.
#pragma once

#include <httplib.h>
#include <thread>

class Host : public httplib::Server {
public:
    ~Host() override { stop(); }

    // Returns its address.
    std::string open() {
        set_keep_alive_max_count(1); // or stop() waits for idle connections
        const int port = bind_to_any_port("127.0.0.1");
        thread_ = std::jthread([this] { listen_after_bind(); });
        while (!is_running()) std::this_thread::yield();
        return "http://127.0.0.1:" + std::to_string(port) + "/";
    }

private:
    std::jthread thread_;
};
