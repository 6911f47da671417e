// Ids of the quest world: the numbers of world, mid map, quest and battle with at least three digits each,
// joined by "_", as in 050_010_010_010.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

std::string questWorldId(std::initializer_list<int> numbers);

// The numbers of an id. A part that is no number counts as 0.
std::vector<int> splitQuestWorldId(std::string_view id);
