// The local game server as a process of its own, for the time of a test. The client's settings lead to it.
#pragma once

#include "engine/file/Settings.h"

#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/wait.h>
#include <unistd.h>

class LocalServer {
public:
    explicit LocalServer(const std::filesystem::path& state) {
        int in[2], out[2];
        if (pipe(in) != 0 || pipe(out) != 0) throw std::runtime_error("no pipe");
        process_ = fork();
        if (process_ == 0) {
            dup2(in[0], 0);
            dup2(out[1], 1);
            for (const int end : {in[0], in[1], out[0], out[1]}) close(end);
            execl(SERVER, SERVER, "--state", state.c_str(), "--player", "start", "--until-stdin-closes",
                nullptr);
            _exit(1);
        }
        close(in[0]);
        close(out[1]);
        input_ = in[1];
        char line[16] = "";
        const ssize_t length = read(out[0], line, sizeof line - 1);
        close(out[0]);
        port_ = length > 0 ? std::atoi(line) : 0;
        if (port_ == 0) throw std::runtime_error("the server did not start");
        const std::string address = "http://127.0.0.1:" + std::to_string(port_) + "/";
        const char* const settings[] = {"--networkUrl", address.c_str(), "--noticeUrl", address.c_str(),
            "--assetBundleUrl", address.c_str()};
        engine::Settings::readCommandLine(settings);
    }
    ~LocalServer() {
        close(input_);
        kill(process_, SIGTERM); // it would wait for the connections that the client keeps open
        waitpid(process_, nullptr, 0);
    }

    // An order such as "fail 503 1"; see server/Faults.h.
    void order(const std::string& line) { ASSERT_EQ(answerTo(line, {}), 200) << line; }
    int answerTo(const std::string& line, const httplib::Headers& headers) {
        httplib::Client client("127.0.0.1", port_);
        client.set_read_timeout(60); // a long reply takes a busy machine its time to read
        const auto reply = client.Post("/control", headers, line, "text/plain");
        return reply ? reply->status : 0;
    }

private:
    pid_t process_;
    int input_, port_ = 0;
};
