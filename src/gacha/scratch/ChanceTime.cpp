/*
 * Reads the remaining time anew from the saved sheet when the sheet is set and then about once a
 * second, so the display follows the clock and not a counter of its own.
 */
#include "gacha/scratch/ChanceTime.h"

#include "engine/Time.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void ChanceTime::setSheet(const std::string& scratchId) {
    scratchId_ = scratchId;
    refresh();
}

void ChanceTime::frame() {
    constexpr float period = 1;
    timeElapsed += engine::Time::frameStep();
    if (timeElapsed < period) return;
    timeElapsed = 0;
    refresh();
}

void ChanceTime::refresh() {
    const auto sheet = CSave::I()->GetPlayerScratch(scratchId_);
    // A sheet that isn't found counts as 0 seconds, which hides the frame.
    const int seconds =
        sheet ? Vel::C::CompareSecondUnix(Vel::C::Date2UnixTime(sheet->ChanceTimeLimit), Vel::C::UnixTime())
              : 0;
    parts::show(object(), "frame", seconds > 0);
    // Minutes don't roll over into hours: 3725 seconds show as "62:05".
    if (seconds > 0)
        parts::write(object(), "frame/Text",
            std::to_string(seconds / 60) + ":" + Vel::formatNumber(seconds % 60, "00"));
}
