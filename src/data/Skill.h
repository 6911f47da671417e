// What skills do in battle: their areas, effects, conditions and status effects, and how elements fare
// against each other.
#pragma once

#include "data/Enums.h"
#include "toolkit/DataRef.h"
#include "toolkit/OrderedMap.h"

#include <map>
#include <string>
#include <variant>
#include <vector>

struct CTRadiusPoint {
    int x = 0, y = 0;
    REFLECT(CTRadiusPoint, x, y)
};

// How an area lies around the target: NEAR turns with the direction of the attack, FAR does not.
enum class RADIUS_TYPE { NONE, NEAR, FAR };

struct CTRadiusPoints {
    std::string name;
    RADIUS_TYPE type{};
    std::vector<CTRadiusPoint> list;
    bool random = false; // the hits pick their targets from the area
    REFLECT(CTRadiusPoints, name, type, list, random)
};

struct CTSkillRadius {
    std::string id;
    std::string json;
    CTRadiusPoints area; // what the text describes
    void afterRead();
    REFLECT(CTSkillRadius, id, json)
};

struct CTBuf {
    enum class Effect {
        POISON = 1,
        SLEEP,
        PARALYSIS,
        SILENCE,
        REGENE = 10,
        FORCE_COUNTER = 101,
        COUNTER_DELETE,
        CHASER,
        CHASER_DELETE,
        FORBEAR,
        ELEMENT_INTENSE,
        ELEMENT_INTENSE_DELETE,
        REACT,
        SPATK_DELETE,
        MYSTERY_COUNT
    };
    enum class BUF_TARGET {
        SELF = 1,
        OPPO,
        FRIENDS,
        ENEMYS,
        SELF_RADIUS_FRIEND,
        SELF_RADIUS_ENEMY,
        ENEMY_RADIUS_FRIEND,
        ENEMY_RADIUS_ENEMY
    };

    std::string id, name;
    int group = 0; // replaces the unit's effects of the same group
    std::string resourceId;
    Effect effect{};

    // The stats that it changes, by `value` plus `valueP` percent.
    bool maxhp = false, hp = false, atk = false, def = false, mdef = false, hit = false;
    bool physic_guard = false, physic_perforate = false, physic_mitig = false, physic_avoid = false;
    bool magic_guard = false, magic_perforate = false, magic_mitig = false, magic_avoid = false,
         critical = false;
    bool poison_guard = false, poison_resist = false, sleep_resist = false, paralysis_resist = false;
    bool silence_resist = false;

    bool spatk_delete = false, element_intense = false, element_intense_delete = false, force_counter = false;
    bool counter_delete = false, chaser = false, chaser_delete = false, forbear = false, push_unit = false;
    bool react = false, mystery_count = false;

    int value = 0, valueP = 0;
    int turn = 0, phase = 0, battle = 0; // how long it lasts

    REFLECT(CTBuf, id, name, group, resourceId, effect, maxhp, hp, atk, def, mdef, hit, physic_guard,
        physic_perforate, physic_mitig, physic_avoid, magic_guard, magic_perforate, magic_mitig, magic_avoid,
        critical, poison_guard, poison_resist, sleep_resist, paralysis_resist, silence_resist, spatk_delete,
        element_intense, element_intense_delete, force_counter, counter_delete, chaser, chaser_delete,
        forbear, push_unit, react, mystery_count, value, valueP, turn, phase, battle)
};

struct CTSkillData {
    static constexpr int BUF_NUM = 5;
    using RADIUS_TYPE = ::RADIUS_TYPE;

    std::string id, name;
    std::string desc; // "$" stands for a line break
    std::string skillEffectId, effect, resourceId, skillGroup, skillEffectName;
    SKILL_TYPE type{};
    int attack_count = 0;
    int specialskillP = 0; // charge that a use adds to the all-mystery gauge
    int range = 0;         // in steps, not in a straight line
    int power = 0, powerP = 0;
    int count = 0; // charge that a mystery needs
    int exp = 0;
    int buf1_prob = 0, buf2_prob = 0, buf3_prob = 0, buf4_prob = 0, buf5_prob = 0; // percent
    Element element{};
    std::string radius_id;

    // The status effects: which, under what condition, on whom and how far.
    std::string buf1, buf2, buf3, buf4, buf5;
    std::string buf1_condition, buf2_condition, buf3_condition, buf4_condition, buf5_condition;
    CTBuf::BUF_TARGET buf1_target{}, buf2_target{}, buf3_target{}, buf4_target{}, buf5_target{};
    std::string buf1_radius_id, buf2_radius_id, buf3_radius_id, buf4_radius_id, buf5_radius_id;

    // The areas of those ids, looked up while the skill is read. Empty without an id.
    bool random = false, buf1_random = false, buf2_random = false, buf3_random = false, buf4_random = false;
    bool buf5_random = false;
    std::vector<CTRadiusPoint> radius, buf1_radius, buf2_radius, buf3_radius, buf4_radius, buf5_radius;
    RADIUS_TYPE radiusType{}, buf1_radiusType{}, buf2_radiusType{}, buf3_radiusType{}, buf4_radiusType{};
    RADIUS_TYPE buf5_radiusType{};

    // The same five status effects one by one, for slots 0 to 4.
    struct Buf {
        const std::string& id;
        const std::string& condition;
        CTBuf::BUF_TARGET target;
        int prob;
        const std::string& radiusId;
        const std::vector<CTRadiusPoint>& radius;
        RADIUS_TYPE radiusType;
        bool random;
    };
    Buf buf(int slot) const;

    void afterRead();
    REFLECT(CTSkillData, id, name, desc, skillEffectId, effect, resourceId, skillGroup, skillEffectName, type,
        attack_count, specialskillP, range, power, powerP, count, exp, buf1_prob, buf2_prob, buf3_prob,
        buf4_prob, buf5_prob, element, radius_id, buf1, buf1_condition, buf1_target, buf1_radius_id, buf2,
        buf2_condition, buf2_target, buf2_radius_id, buf3, buf3_condition, buf3_target, buf3_radius_id, buf4,
        buf4_condition, buf4_target, buf4_radius_id, buf5, buf5_condition, buf5_target, buf5_radius_id)
};

// The script that stages a skill.
struct CTSkillEffectData {
    std::string id;
    std::string json;        // taken apart into effectData, then empty
    Vel::DataRef effectData; // none when the text is no object
    void afterRead();
    REFLECT(CTSkillEffectData, id, json)
};

// A parsed condition: operands and the operators "&&" and "||". An operand is a text as written or, for a
// group in brackets, a list of its own.
struct ConditionItem;
using ConditionList = std::vector<ConditionItem>;
struct ConditionItem : std::variant<std::string, ConditionList> {
    using variant::variant;
    const std::string* text() const { return std::get_if<std::string>(this); }
    const ConditionList* group() const { return std::get_if<ConditionList>(this); }
};

// Words of the condition language with their meanings, in the order in which they are tried.
template <class Meaning>
using ConditionWords = std::vector<std::pair<std::string_view, Meaning>>;

struct CTSkillCondition {
    enum class C {
        NONE = 1,
        WEAPON = 2,
        MOVE = 4,
        ELEMENT = 8,
        HP = 16,
        ATK = 32,
        DEF = 64,
        MDEF = 128,
        TURN = 256,
        PHASE = 512,
        ALIVE = 1024,
        DAMAGE = 2048,
        ELEMENT_ADV = 4096,
        ELEMENT_DADV = 8192,
        BUF = 16384,
        ATTACK_ME = 32768,
        ATTACK_ENEMY = 65536,
        ENABLE_COUNTER = 131072,
        ENABLE_CHASE = 262144
    };
    enum class T { NONE, ACTION, ALWAYS, SELF_START_PHASE, OPOS_START_PHASE, SELF_END_PHASE, OPOS_END_PHASE };
    // The moments of an action, at which effects fire:
    //
    //     BEFORE            before the forecast shows, so that it counts them in
    //     MYSTERY           right after BEFORE, when a unit uses its own mystery
    //     PRE, POST         right before the first hits, and after them
    //     RE_PRE, RE_POST   the same for a counter
    //     AFTER             at the end of the action
    //
    // After a chaser's hits, the last POST or RE_POST comes once more.
    enum class B { NONE, BEFORE, PRE, POST, RE_PRE, RE_POST, AFTER, ALWAYS, MYSTERY };

    static const ConditionWords<C> C_DICT;
    static const ConditionWords<T> T_DICT;
    static const ConditionWords<B> B_DICT;

    std::string id;
    std::string code; // without its blanks
    ConditionList condition;

    // Takes a condition text apart: "a&&(b||c)" gives [a, &&, [b, ||, c]].
    static ConditionList _p(std::string_view code);
    // The list as text over several lines, for the log.
    static std::string list_log(const ConditionList& list, const std::string& head);
    std::string ToString() const { return list_log(condition, " "); }

    void afterRead();
    REFLECT(CTSkillCondition, id, code)
};

struct CTElementAdvantage {
    Element id{}; // of the attacker
    std::string name;
    float e1 = 0, e2 = 0, e3 = 0, e4 = 0, e5 = 0; // against FIRE, AQUA, WOOD, LIGHT, DARK
    std::map<Element, float> values;
    void afterRead() {
        values = {{Element::FIRE, e1}, {Element::AQUA, e2}, {Element::WOOD, e3}, {Element::LIGHT, e4},
            {Element::DARK, e5}};
    }
    REFLECT(CTElementAdvantage, id, name, e1, e2, e3, e4, e5)
};
