// The record from which an interrupted battle is taken up again, kept in a ciphered file.
#pragma once

#include "toolkit/DataRef.h"

class CSaveBattleLog {
public:
    static constexpr const char* fileName = "dbs0010";

    // Reads the file. Without one there is no log. False when there is one that cannot be read; it is then
    // kept under another name.
    bool init();

    // None when no battle was interrupted.
    Vel::DataRef get() const { return log; }
    void set(Vel::DataRef battle) { log = std::move(battle); } // not the file

    bool save() const; // false when the disk refuses

    // Forgets the log and its file. Whoever holds the log sees it become empty.
    void delete_();

private:
    Vel::DataRef log;
};
