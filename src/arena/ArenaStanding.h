// How far the player has come in one of the arenas. Several screens show it, in templates whose parts have
// the same names.
#pragma once

#include "data/Arena.h"
#include "state/PlayerRecords.h"
#include "toolkit/DataRef.h"

#include <memory>

namespace engine {
class Object;
}

class ArenaStanding {
public:
    explicit ArenaStanding(CTArenaData::Type type);

    // Whether there is such an arena, and all is known about the player's part in it. For the ranking arena that
    // takes a reply of "Arena/Top".
    explicit operator bool() const { return arena && record && (isPermanent() || ranking); }

    const CTArenaData* arena;
    std::shared_ptr<const CSaveArenaDetail> record;
    std::string rank() const;     // the place in the ranking; "--" without one
    std::string defences() const; // won and fought today: "3/4", or "--/--"; "--" without an arena

    // "nowStage/floor" and its bar "nowStage/bar"
    void showFloor(const engine::Object& frame) const;
    // "nowPoint/floor": all points; "nowPoint/totalPoint" and "nowPoint/periodText": those of this period
    void showPoints(const engine::Object& frame) const;
    // "ribon": wins in a row; "balloon": what the next one brings
    void showStreak(const engine::Object& place) const;

private:
    bool isPermanent() const { return arena->type == CTArenaData::Type::PERMANENT; }
    float floorRate() const;
    std::string period() const;

    Vel::DataRef ranking;
};

// The name of the ranking arena's banner; with "_g" behind it, that of the greyed one.
std::string rankingBanner();
