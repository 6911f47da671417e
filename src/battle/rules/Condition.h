// What the condition languages share: skills ask when their effects fire, battles ask when they are won.
#pragma once

#include "data/Skill.h"

#include <functional>

// Asks the terms of a parsed condition from left to right, every one of them, and joins them without
// precedence: a||b&&c means (a||b)&&c. A list that is badly formed does not hold.
bool holds(const ConditionList& condition, const std::function<bool(const std::string& term)>& asks);

// Takes a word out of a term, wherever it stands; false when the term has none.
bool cut(std::string& term, std::string_view word);

// Compares a value with a text such as "<=3" or "3>", which reads from the number's side. With "%" the value
// counts as its share of `whole`. Anything unreadable does not hold.
bool checkRemString(std::string text, int value, int whole);
