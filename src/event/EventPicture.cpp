/*
 * Chooses an event's picture by its state: while the quests are open "top" stays "top", otherwise
 * it becomes "top_g". With no event at all, a fixed event's pictures are used.
 */
#include "event/EventPicture.h"

#include "data/CData.h"
#include "net/CResource.h"

namespace {

constexpr const char* PICTURED_WITHOUT_EVENT = "2018071700";

} // namespace

engine::SpritePtr eventPicture(const std::string& eventId, const std::string& name) {
    const CData& data = *CData::I();
    CResource& resource = *CResource::I();
    if (data.GetOpenEvent(eventId, false)) return resource.getEventSprite(eventId, name);
    const bool isNone = eventId == "0" && !data.GetOpenEvent(eventId, true);
    return resource.getEventSprite(isNone ? PICTURED_WITHOUT_EVENT : eventId, name + "_g");
}
