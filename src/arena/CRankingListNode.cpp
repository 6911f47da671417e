/*
 * Fills a row from either kind of ranked player: UpdateData tries the item as both, and show
 * passes over the one that is null.
 */
#include "arena/CRankingListNode.h"

#include "arena/ArenaStanding.h"
#include "net/CResource.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CRankingListNode::UpdateData(const ListItem& item) {
    show(item.as<const CArenaRanking>().get());
    show(item.as<const CEventRanking>().get());
}

template <class Player>
void CRankingListNode::show(const Player* player) {
    if (!player) return;
    parts::setPicture(object(), "chara", CResource::I()->getProfileIcon(player->icon));
    // "level" takes the player's rank; the place on the board is index, so 3 reads "3位" below.
    parts::write(object(), "level", std::to_string(player->rank));
    parts::write(object(), "name", player->name);
    parts::write(object(), "rank", std::to_string(player->index) + "位");
    parts::write(object(), "point", Vel::grouped(player->point));
}
