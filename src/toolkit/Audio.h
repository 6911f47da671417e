/*
 * Gives each piece of music and each sound effect a constant and ties it to a file name. The
 * attributeOf overloads do the lookup, and the reflection lists repeat the constants by name, so a
 * new sound needs an entry in the enum, the list and the file table.
 */
#pragma once

#include "engine/Reflect.h"
#include "toolkit/EnumExtend.h"

#include <array>

// The sounds that screens call by name, and the files that hold them.
namespace Audio {

enum class BGM { TITLE, BGM_NUM };
REFLECT_ENUM(BGM, TITLE)

enum class SE {
    SENI,
    OK,
    CANCEL,
    WINDOW,
    MENU,
    MONEY,
    CURSOR,
    GIFT,
    ITEM,
    KEN,
    ONO,
    PIERSE,
    BOW,
    MAHOU,
    HIDAME,
    SIBOU,
    KOUKAFIRE,
    KOUKAICE,
    KOUKANATURE,
    KOUKAYAMI,
    KOUKAHIKARI,
    BOUGYO,
    KAIHI,
    HI,
    MIZU,
    KAZE,
    HEISI,
    PEGASUS,
    HORSE,
    MONSTER,
    GACHACHAR,
    GACHABUKI,
    TURNEND,
    HISSATSU,
    GACHAOPEN,
    HEAL,
    NEWGACHAOPEN,
    // Must stay last: its value, 37, is the count of sounds and sizes the file table.
    SE_NUM
};
REFLECT_ENUM(SE, SENI, OK, CANCEL, WINDOW, MENU, MONEY, CURSOR, GIFT, ITEM, KEN, ONO, PIERSE, BOW, MAHOU,
    HIDAME, SIBOU, KOUKAFIRE, KOUKAICE, KOUKANATURE, KOUKAYAMI, KOUKAHIKARI, BOUGYO, KAIHI, HI, MIZU, KAZE,
    HEISI, PEGASUS, HORSE, MONSTER, GACHACHAR, GACHABUKI, TURNEND, HISSATSU, GACHAOPEN, HEAL, NEWGACHAOPEN)

constexpr FileNameAttribute attributeOf(BGM music) {
    return {music == BGM::TITLE ? "title" : ""};
}

constexpr FileNameAttribute attributeOf(SE sound) {
    // The order must follow SE, as the position alone links them: KEN is 9 and gets "SE101". A
    // name too few compiles and leaves the last entry empty.
    constexpr std::array<std::string_view, std::size_t(SE::SE_NUM)> FILES = {"SE001", "SE002", "SE003",
        "SE004", "SE005", "SE006", "SE007", "SE008", "SE009", "SE101", "SE102", "SE103", "SE104", "SE105",
        "SE106", "SE107", "SE108", "SE109", "SE110", "SE111", "SE112", "SE113", "SE114", "SE115", "SE116",
        "SE117", "SE118", "SE119", "SE120", "SE121", "SE122", "SE123", "SE124", "SE125", "SE126", "SE127",
        "SE128"};
    const auto index = static_cast<std::size_t>(sound);
    return {index < FILES.size() ? FILES[index] : ""};
}

} // namespace Audio
