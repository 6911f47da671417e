// The gachas with their draws, and the prizes of scratch sheets.
#pragma once

#include "data/Enums.h"
#include "toolkit/DateTime.h"

enum class GACHA_TYPE { SINGLE = 1, MULTIPLE10, MULTIPLE5 };
enum class GACHA_CURRENCY_TYPE { STONE = 1, PAID_STONE, FREE_STONE, FRIEND_POINT, MONEY, ITEM };

struct CTGachaInfo {
    std::string id, name;
    int displayOrder = 0;
    std::string description;
    bool showDetail = false;
    std::string characterId1, characterId2, characterId3;
    bool showProb = false, showTime = false;
    bool stepup = false; // each draw has its own price, by how many there were
    std::string scratchId;
    std::string start, end;
    Vel::DateTime start_time, end_time;
    void afterRead();
    REFLECT(CTGachaInfo, id, name, displayOrder, description, showDetail, characterId1, characterId2,
        characterId3, showProb, showTime, stepup, scratchId, start, end)
};

struct CTGachaData {
    std::string id; // the gacha's
    GACHA_TYPE type{};
    GACHA_CURRENCY_TYPE currencyType{};
    std::string itemId; // pays when the currency is ITEM
    int sub = 0;        // the step, from 0
    int price = 0;
    bool discount = false; // the first draw of this type is free
    int count = 0;
    std::string boxId, fixedBoxId, merit;
    std::string scratchId; // "0" for none
    bool isChance = false;
    int chanceTime = 0;
    std::string description;
    REFLECT(CTGachaData, id, type, currencyType, itemId, sub, price, discount, count, boxId, fixedBoxId,
        merit, scratchId, isChance, chanceTime, description)
};

struct CTGachaContent {
    std::string id, contentId;
    int probability = 0;

    std::string key; // both ids joined by "_"
    void afterRead() { key = id + "_" + contentId; }
    REFLECT(CTGachaContent, id, contentId, probability)
};

struct CTScratchInfo {
    std::string id; // the sheet's
    int seq = 0;    // names the prize in a scratched cell
    int page = 0;
    ITEM_TYPE type{};
    std::string itemId;
    int num = 0;
    bool jackpot = false;
    REFLECT(CTScratchInfo, id, seq, page, type, itemId, num, jackpot)
};

enum DRAWN_TYPE { DRAWN_UNIT = 1, DRAWN_EQUIPMENT, DRAWN_ITEM };

// One entry of a draw, as the reply brings it.
struct CTGachaResult {
    std::string id;        // the gacha's
    std::string contentId; // of the unit, equipment or item
    int probability = 0;
    int type = 0; // a DRAWN_TYPE
    bool isNew = false, isPickup = false;
    REFLECT(CTGachaResult, id, contentId, probability, type, isNew, isPickup)
};

// What the next draw of a gacha brings and costs.
struct CTNextGachaData {
    std::string gachaId, merit, price, boxId;
    REFLECT(CTNextGachaData, gachaId, merit, price, boxId)
};
