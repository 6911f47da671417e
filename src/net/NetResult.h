// The results that the callbacks of server operations get, beside the outcomes of the operation itself.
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

    // Of StartBattle.
    NET_TOO_MUCH_EQUIPMENT = -2,
    NET_QUEST_PLAYED_OUT = -4,
    NET_QUEST_PLAYED_OUT_TOO = -5, // the same for the player
    NET_UNIT_NOT_FOUND = -11,

    // Of EndBattle and RepairBattle: the battle was won before, and its rewards were received. Whoever asked
    // tells the player so and deletes the pause log.
    NET_BATTLE_PAID = -2,

    // Results below this one are errors that the player sees by their number.
    NET_ERRORS_BELOW = -899,
};
