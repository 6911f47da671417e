#pragma once
#include <chrono>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <string>

// Faults that a test orders for the next replies, those of plain pages and bundles included, as lines posted
// to /control:
//   fail 503 2                   the next two replies have the status 503
//   drop 1                       the connection of the next reply breaks
//   lose 1                       the next request is carried out, but its reply never arrives
//   lose 1 Quest/CheckRelease    any of these three can wait for one operation or page
//   delay 500                    every reply comes 500 ms late, until "delay 0", which lets the late ones go
//   reply Shop/Lot answer.json   the next reply to the operation is this file: an object becomes a ciphered
//                                reply, anything else is sent as it stands
//   unlucky                      only what is certain drops in battles, until "clear"
//   newcomer                     who begins a new game now has never played before, until "clear"
//   collector                    who begins a new game now has 1,000 units and pieces of equipment, and money
//   spender                      who begins a new game now has gems and stamina for a thousand draws and battles
//   time 1766664000              the clock stands at this moment, in seconds since 1970, until the next one
//   clear                        forgets all orders
class Faults {
public:
    // False when the line is no order.
    bool order(const std::string& line);

    struct Fault {
        int status = 200;
        bool drop = false, lose = false;
        std::optional<std::string> answer;
    };
    bool isUnlucky();
    // What new players begin with instead of the usual; none: nothing was ordered.
    std::string beginning();
    // What befalls the next reply to the operation. Returns when the reply may go.
    Fault next(const std::string& path);

private:
    struct Ahead {
        std::string path; // empty: whichever comes next
        Fault fault;
    };
    std::mutex lock_;
    std::deque<Ahead> ahead_;
    std::chrono::milliseconds delay_{0};
    std::condition_variable delayChanged_;
    std::map<std::string, std::deque<std::string>> answers_;
    bool unlucky_ = false;
    std::string beginning_;
};
