// A disk that is as good as full: for as long as it lives, no file can grow beyond so many bytes.
#pragma once

#include <csignal>
#include <sys/resource.h>

class SmallDisk {
public:
    explicit SmallDisk(rlim_t bytes) {
        ignored_ = std::signal(SIGXFSZ, SIG_IGN); // a refused write is an error, not the end of the program
        getrlimit(RLIMIT_FSIZE, &before_);
        const rlimit small{bytes, before_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
    }
    ~SmallDisk() {
        setrlimit(RLIMIT_FSIZE, &before_);
        std::signal(SIGXFSZ, ignored_);
    }
    SmallDisk(const SmallDisk&) = delete;
    SmallDisk& operator=(const SmallDisk&) = delete;

private:
    rlimit before_;
    void (*ignored_)(int);
};
