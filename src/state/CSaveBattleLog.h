// The record from which an interrupted battle is taken up again, kept in a ciphered file.
#pragma once

#include "toolkit/DataRef.h"

#include <atomic>
#include <thread>

class CSaveBattleLog {
public:
    static constexpr const char* fileName = "dbs0010";

    ~CSaveBattleLog() { settle(); }

    // Reads the file. Without one there is no log. False when there is one that cannot be read; it is then
    // kept under another name.
    bool init();

    // None when no battle was interrupted.
    Vel::DataRef get() const { return log; }
    void set(Vel::DataRef battle) { log = std::move(battle); } // not the file

    // Writes it as it is now, without waiting for the disk, which can take seconds. False when the disk has refused
    // the one before.
    bool save();
    // Waits until the disk has what was saved.
    void settle();

    // Forgets the log and its file. Whoever holds the log sees it become empty.
    void delete_();

private:
    Vel::DataRef log;
    std::atomic<bool> isStored = true; // unless the disk refused the last one
    std::jthread writer;               // of the newest one; it lets the one before end first
};
