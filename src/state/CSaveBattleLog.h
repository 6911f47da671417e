// The record from which an interrupted battle is taken up again, kept in a ciphered file.
#pragma once

#include "toolkit/DataRef.h"

class CSaveBattleLog {
public:
    static constexpr const char* fileName = "dbs0010";

    // Reads the file. Without one, or with one that holds no battle, there is no log.
    void init();

    // None when no battle was interrupted.
    Vel::DataRef get() const { return log; }
    void set(Vel::DataRef battle) { log = std::move(battle); } // not the file

    void save() const;

    // Forgets the log and its file. Whoever holds the log sees it become empty.
    void delete_();

private:
    Vel::DataRef log;
};
