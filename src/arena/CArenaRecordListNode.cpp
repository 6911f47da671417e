/*
 * Fills one row of the fight log from a record whose fields are mostly text, and leaves the row
 * untouched if the item is of another type.
 */
#include "arena/CArenaRecordListNode.h"

#include "arena/ArenaStanding.h"
#include "net/CResource.h"
#include "toolkit/DataStore.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CArenaRecordListNode::UpdateData(const ListItem& item) {
    const auto record = item.as<Vel::DataStore>();
    if (!record) return;
    parts::setPicture(object(), "chara", CResource::I()->getProfileIcon(record->String("rivalIcon")));
    parts::write(object(), "rank", record->String("rivalRank"));
    parts::write(object(), "name", record->String("rivalName"));
    parts::write(object(), "floor", record->String("step"));
    parts::write(object(), "total", Vel::grouped(record->Int("point")));
    // Anything but "1", a missing result included, counts as lost.
    const bool isWon = record->String("win") == "1";
    parts::show(object(), "win", isWon);
    parts::show(object(), "lose", !isWon);
}
