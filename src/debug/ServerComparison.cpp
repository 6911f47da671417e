/*
 * Describes the save data as lines before and after fetching the server's, and tells which lines
 * stand on one side only. The reply must be in CSave by the time the callback runs.
 */
#include "debug/ServerComparison.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "state/CSave.h"

#include <algorithm>

namespace {

using Lines = std::vector<std::string>;

// Both lists must be sorted, as set_difference requires. A changed value shows up twice, once with
// each sign.
std::string without(const Lines& lines, const Lines& others, const char* sign) {
    Lines left;
    std::ranges::set_difference(lines, others, std::back_inserter(left));
    std::string text;
    for (const std::string& line : left) text += "\n  " + (sign + line);
    return text;
}

} // namespace

void ServerComparison::run(std::function<void(std::string differences)> tell) {
    const Lines here = CSave::I()->describeSaveData();
    CSave::I()->ResetCardListForSkillChange(); // what was not sent would outlast the reply
    // The callback holds copies of the lines and of tell, since it may run after this function has
    // returned.
    CNetwork::I()->RunNetwork("Initial/GetSaveData", std::make_shared<Vel::DataStore>(),
        {engine::nobody, [here, tell](int result, const Vel::DataRef&) {
             if (result != NET_OK) return tell("the server did not answer");
             const Lines there = CSave::I()->describeSaveData();
             tell(without(here, there, "- ") + without(there, here, "+ "));
         }});
}
