// A web server inside the test itself. What it has is added before it opens.
#pragma once

#include <httplib.h>
#include <thread>

class Host : public httplib::Server {
public:
    ~Host() override { stop(); }

    // Returns its address.
    std::string open(const std::string& address = "127.0.0.1") {
        set_keep_alive_max_count(1); // or stop() waits for idle connections
        const int port = bind_to_any_port(address);
        thread_ = std::jthread([this] { listen_after_bind(); });
        while (!is_running()) std::this_thread::yield();
        return "http://" + address + ":" + std::to_string(port) + "/";
    }

private:
    std::jthread thread_;
};
