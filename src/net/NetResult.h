// The results that the callbacks of server operations get.
#pragma once

enum NetResult {
    NET_OK = 1,
    NET_TRANSPORT_FAILED = 0, // no reply that could be used
    NET_HTTP_ERROR = -988,    // shown to the player, then reported as a failed transport
    NET_UNDECIPHERABLE = -989,
    NET_ACCOUNT_NOT_STORED = -990, // by the device; the player was told

    // These end the game and lead back to the title; no callback sees them.
    NET_MAINTENANCE = -901,
    NET_DATA_UPDATED = -902,
    NET_APP_UPDATE_REQUIRED = -903,
    NET_ACCOUNT_STOPPED = -995,

    // Results below this one are errors that the player sees by their number.
    NET_ERRORS_BELOW = -899,

    // --- what single operations answer beside these; each has numbers of its own ---

    // RequestMakeUserData
    NET_ACCOUNT_REJECTED = -1,

    // applyTransfer
    NET_TRANSFER_NOT_FOUND = -1,
    NET_WRONG_PASSWORD = -2,
    NET_WRONG_PASSWORD_TOO = -3,

    // AddCharaExp
    NET_TOO_LITTLE_OD = -3,

    // The operations on stories, where the reply brings none to play
    NET_NO_SCRIPT = -3,
    NET_NO_BATTLE_SCRIPT = -100, // StartScenario

    // StartBattle
    NET_TOO_MUCH_EQUIPMENT = -2,
    NET_QUEST_PLAYED_OUT = -4,
    NET_QUEST_PLAYED_OUT_TOO = -5, // the same for the player
    NET_UNIT_NOT_FOUND = -11,

    // EndBattle and RepairBattle: the battle was won before, and its rewards were received. Whoever asked
    // tells the player so and deletes the pause log.
    NET_BATTLE_PAID = -2,

    // StartArena and EndArena
    NET_TOO_FEW_RIGHTS = -2,
    NET_ARENA_CLOSED = -2, // the battle ended after the arena's period

    // ContinueHealBattle and ExtendEquipFrameNum
    NET_TOO_FEW_GEMS = -1,

    // ExchangeShopItem
    NET_EXCHANGE_CLOSED = -2,
    NET_GOODS_NOT_FOUND = -3,
    NET_GOODS_SOLD_OUT = -4,
    NET_TOO_FEW_ITEMS = -5,

    // SetBirthDay
    NET_WRONG_DATE = -3,

    // purchaseReciept
    NET_RECEIPT_REJECTED = 2,

    // SearchFriend and FriendRequest, and the status that GetFriendProfile brings: what stands against a
    // request for friendship
    NET_FRIEND_IS_ONESELF = -2,
    NET_FRIENDS_FULL = -102,
    NET_ALREADY_FRIENDS = -103,
    NET_ALREADY_FRIENDS_TOO = -203,
    NET_REQUEST_SENT = -104,
    NET_REQUEST_SENT_TOO = -205,
    NET_REQUEST_RECEIVED = -105,
    NET_REQUEST_RECEIVED_TOO = -204,

    // ChangeProfile
    NET_FORBIDDEN_WORD = -1,
};

// Whether the server itself has said yes or no.
constexpr bool isFromServer(int result) {
    return result != NET_TRANSPORT_FAILED && result >= NET_ERRORS_BELOW;
}

// Whether the request may have been carried out without a usable answer: asked again, it keeps its id.
constexpr bool isUnheard(int result) {
    return result == NET_TRANSPORT_FAILED || result == NET_UNDECIPHERABLE;
}
