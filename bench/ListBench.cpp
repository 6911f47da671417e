// The list of a player with 10 to 10,000 units: a frame while it scrolls, drawn, and what sorting and
// filtering take against a bare sort of as many numbers.
#include "Compare.h"
#include "data/CData.h"
#include "data/Unit.h"
#include "engine/World.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Scenes.h"
#include "shell/lists/CCardListView.h"
#include "shell/lists/PickListPanel.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/RecordMapper.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

namespace {

// The game past its title, with so many units of 100 kinds.
void open(int count) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    if (!engine::Screen::isOpen()) engine::Screen::open("bench", 750, 1334);
    engine::World::clear();
    engine::Scenes::load("title")->find("TitleManager")->destroy();

    std::string table;
    for (int i = 0; i < 100; ++i) {
        CTCharacter unit{
            .name = "灯守りの騎士", .displayOrder = i, .rarity = 3 + i % 4, .element = Element(1 + i % 5)};
        unit.id = unit.cId2 = unit.resourceId = std::to_string(1000 + i);
        unit.hp = 300 + i * 37 % 100;
        unit.hp_growth = 1.02f;
        unit.profile = "遠い島の灯台で生まれ、灯を守るために旅に出た騎士。";
        table += (i ? "," : "") + Vel::writeRecord(unit);
    }
    CData::I()->loadTable("character", "{\"character\":[" + table + "]}");

    CSaveCardList& cards = CSave::I()->m_save.cardList;
    cards.list.clear();
    for (int i = 0; i < count; ++i) {
        const auto& card = cards.list.emplace_back(std::make_shared<CSaveCard>());
        card->id = std::to_string(i);
        card->tid = std::to_string(1000 + i * 7 % 100);
    }
    cards.Update();
}

void scrollUnits(benchmark::State& state) {
    open(int(state.range(0)));
    COverlayManager& overlay = *COverlayManager::I();
    CSave::I()->m_localSave->SaveCardSort(SORT_ORDER::DESCENDING, CARD_SORT_TYPE::HP);
    engine::Object* const list = overlay.GetCardListView({{730, 850}, {}, {730, 850}, {}});
    overlay.ShowCardListView(
        list, engine::Template("lists/card_node"), CSave::I()->getFilterdCardList(), {}, false, false);
    engine::Object& content = *list->find("Scroll View/Viewport/Content");
    float way = 0;
    for (auto _ : state) {
        way += 31;
        content.setPosition({0, std::fmod(way, std::max(content.size().y - 850, 60.f))});
        engine::World::frame(0.016f);
        engine::Screen::draw();
    }
    engine::World::clear();
}
BENCHMARK(scrollUnits)->Arg(10)->Arg(100)->Arg(1000)->Unit(benchmark::kMillisecond);

// Sorts as many records, in the same disorder, by nothing but a number in them.
struct BareSort {
    std::vector<std::shared_ptr<CSaveCard>> cards = CSave::I()->m_save.cardList.list;
    void operator()() const {
        auto sorted = cards;
        std::ranges::stable_sort(
            sorted, std::greater(), [](const auto& card) { return std::hash<std::string>()(card->id); });
        benchmark::DoNotOptimize(sorted);
    }
};

void sortUnits(benchmark::State& state) {
    open(int(state.range(0)));
    CSave::I()->m_localSave->cardSort = {SORT_ORDER::DESCENDING, CARD_SORT_TYPE::HP};
    bench::compare(
        state, [] { benchmark::DoNotOptimize(CSave::I()->getSortedCardList()); }, BareSort());
    engine::World::clear();
}
BENCHMARK(sortUnits)->Arg(10)->Arg(100)->Arg(1000)->Arg(10000)->UseManualTime()->Unit(
    benchmark::kMillisecond);

// Sorted by number, so that most of it is the filter.
void filterUnits(benchmark::State& state) {
    open(int(state.range(0)));
    CSave::I()->m_localSave->cardFilter = int(CARD_FILTER_TYPE::FIRE) | int(CARD_FILTER_TYPE::STAR5);
    bench::compare(
        state, [] { benchmark::DoNotOptimize(CSave::I()->getFilterdCardList()); }, BareSort());
    engine::World::clear();
}
BENCHMARK(filterUnits)
    ->Arg(10)
    ->Arg(100)
    ->Arg(1000)
    ->Arg(10000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// What a player waits for after a choice: the order, the filter, a word, and the first rows anew.
void searchUnits(benchmark::State& state) {
    open(int(state.range(0)));
    CSave::I()->m_localSave->cardSort = {SORT_ORDER::DESCENDING, CARD_SORT_TYPE::HP};
    CSave::I()->m_localSave->cardFilter = int(CARD_FILTER_TYPE::FIRE) | int(CARD_FILTER_TYPE::LIGHT);
    COverlayManager& overlay = *COverlayManager::I();
    engine::Object* const list = overlay.GetCardListView({{730, 850}, {}, {730, 850}, {}});
    const engine::Template row("lists/card_node");
    for (auto _ : state) {
        overlay.ShowCardListView(list, row, ownUnits("灯"), {}, false, false);
        engine::World::frame(0.016f);
    }
    engine::World::clear();
}
BENCHMARK(searchUnits)->Arg(10)->Arg(1000)->Arg(10000)->Unit(benchmark::kMillisecond);

} // namespace
