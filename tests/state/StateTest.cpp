/*
 * Builds the persistent part of the app afresh for a test or after a restart: one object with the
 * master data and the player's state on it. The tables are small and written so that the rows
 * differ just where tests need a difference. CSave comes last, when the tables are already loaded.
 */
#include "StateTest.h"

// Families 1 to 3: two fire swords and a water bow; fragments have the id of their family.
void StateTest::wake() {
    engine::Object& persistent = engine::Object::create("persistent");
    CData& data = persistent.add<CData>();
    // Rows 30 and 31 share cId2 "3", so one family has two members, and 31 leaves most columns
    // out. The "SR" of 10 and the "sr" of 20 differ only in case.
    data.loadTable("character", R"({"character": [
        {"id": "10", "cId2": "1", "name": "炎の剣士", "displayOrder": 2, "element": 1, "weapon": 1, "move": 1,
         "rarity": 4, "max_rarity": 5, "rarity2": "SR", "exp_table_id": 1, "exp_rate": 100, "max_level": 3,
         "hp": 100, "hp_growth": 1, "fragmentId": "1", "mystery": "m10", "mystery_exp_table_id": "m",
         "max_mystery_level": 3},
        {"id": "20", "cId2": "2", "name": "水の弓手", "displayOrder": 1, "element": 2, "weapon": 4, "move": 4,
         "rarity": 5, "max_rarity": 5, "rarity2": "sr", "exp_table_id": 1, "exp_rate": 100, "max_level": 3,
         "hp": 300, "hp_growth": 1, "luck": 5, "max_luck": 10, "fragmentId": "2", "mystery": "m20"},
        {"id": "30", "cId2": "3", "name": "炎の見習い", "displayOrder": 3, "element": 1, "weapon": 1, "move": 2,
         "rarity": 2, "max_rarity": 5, "rarity2": "R", "exp_table_id": 1, "exp_rate": 100, "max_level": 3,
         "hp": 200, "hp_growth": 1, "attack": "a30", "fragmentId": "3"},
        {"id": "31", "cId2": "3", "rarity": 3, "max_rarity": 5, "exp_table_id": 1, "fragmentId": "3"}]})");
    // The table goes on to level 4 while the units stop at max_level 3, which tells a unit's own
    // limit from the end of the table.
    data.loadTable("characterExp", R"({"characterExp": [
        {"id": 1, "__level": 1, "__exp": 0}, {"id": 1, "__level": 2, "__exp": 100},
        {"id": 1, "__level": 3, "__exp": 150}, {"id": 1, "__level": 4, "__exp": 1000}]})");
    // Only unit 10 names this table; unit 20 has a mystery but no mystery_exp_table_id.
    data.loadTable("mystery_mastery", R"({"mystery_mastery": [
        {"id": "m", "level": 1, "exp": 3}, {"id": "m", "level": 2, "exp": 5}, {"id": "m", "level": 3, "exp": 9}]})");
    // Only s2 has a character and a skill other than "0".
    data.loadTable("equip", R"({"equip": [
        {"id": "s1", "type": 1, "character": "0", "skill": "0", "rarity": 1, "rarity2": "N", "displayOrder": 1},
        {"id": "s2", "type": 1, "character": "1", "skill": "7", "rarity": 3, "rarity2": "SR", "displayOrder": 2},
        {"id": "b1", "type": 4, "character": "0", "skill": "0", "rarity": 1, "rarity2": "N", "displayOrder": 3}]})");
    data.loadTable("item", R"({"item": [
        {"id": "1", "type": 3, "value1": "1"}, {"id": "2", "type": 3}, {"id": "3", "type": 3},
        {"id": "pack", "type": 4}, {"id": "book", "type": 11, "value1": "SR", "value2": "2"},
        {"id": "ore", "type": 1}]})");
    persistent.add<CSave>();
}
