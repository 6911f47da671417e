/*
 * Shows a list of any length with a fixed set of nodes. The filling methods store items and raise
 * m_bChangedTransform; lateFrame answers with one refresh, however many changes came before it. In
 * a refresh, arrange sizes the content and turns the order of the nodes, then show places each
 * node and hands it its item. build takes the same steps but spreads the nodes over frames, and
 * while its updating flag is up no refresh runs.
 */
#include "shell/lists/PooledList.h"

#include "engine/ui/ScrollView.h"

#include <cmath>

using engine::Object;
using engine::Vec2;
using engine::Vec3;

void PooledList::initilize() {
    if (defaultPos) return;
    defaultPos = content->position();
    if (!shape_.horizontal) defaultPos->y = 0;
}

void PooledList::moveTo(Vec3 place) {
    if (auto* view = object().get<engine::ScrollView>()) view->stop();
    content->setPosition(place);
}

// --- filling ---

void PooledList::destroyNodes() {
    // A build walks these children across frames, so it has to end before they go.
    stopBuild();
    contentParent->destroyChildren();
    lastPos.reset();
}

void PooledList::resetListView() {
    initilize();
    destroyNodes();
    m_ItemsList.clear();
    foldPos_ = 0;
    m_bChangedTransform = false;
    isRefilled_ = true;
    if (shape_.returnsHome) moveTo(home());
}

void PooledList::setListItemTemplate(const engine::Template& node) {
    destroyNodes();
    nodeLength_ = 0;
    // The first node tells how many there have to be.
    for (int i = 0, count = 1; i < count; ++i) {
        Object* const made = node.make(contentParent.get(), {}, false);
        if (!made) return;
        if (i == 0) {
            nodeLength_ = along(made->size());
            // A view 1000 long with a pitch of 150 and 3 columns: 7 rows cover it, and one more
            // fills the gap while rows are cut at both ends, so there are 24 nodes.
            count = shape_.columns * (int(std::ceil(along(object().size()) / pitch())) + 1);
        }
        if (auto* shown = made->get<IListNode>()) shown->setChildren();
    }
    m_bChangedTransform = true;
}

void PooledList::AddListItemData(ListItem item) {
    m_ItemsList.push_back(std::move(item));
    m_bChangedTransform = true;
}

void PooledList::resetItemsList() {
    m_ItemsList.clear();
    m_bChangedTransform = isRefilled_ = true;
}

std::vector<Object*> PooledList::getNowVisibleItems() const {
    std::vector<Object*> visible{contentParent.get()};
    // Walked by index, since an insert may move the vector's storage. An inactive child is left
    // out with all below it.
    for (size_t i = 0; i < visible.size(); ++i) {
        // Depth first: those below an object follow it at once.
        auto place = visible.begin() + std::ptrdiff_t(i) + 1;
        for (Object* child : visible[i]->children())
            if (child->isActive()) place = visible.insert(place, child) + 1;
    }
    return visible;
}

// --- following the scroll view ---

float PooledList::scrolled() const {
    const Vec3 position = content->position();
    return shape_.horizontal ? -position.x : position.y;
}

int PooledList::rows() const {
    return (int(m_ItemsList.size()) + shape_.columns - 1) / shape_.columns;
}

// After everything that fills or moves it, or the player would see an empty list for a frame.
void PooledList::lateFrame() {
    Action::lateFrame();
    const float now = scrolled();
    // The first test keeps a list at rest from refreshing every frame when leastMove is 0.
    // foldPos_ stays put on shorter moves, which is how they add up.
    if (now != foldPos_ && std::abs(now - foldPos_) >= shape_.leastMove) {
        m_bChangedTransform = true;
        foldPos_ = now;
    }
    if (m_bChangedTransform && hasTemplate() && !updating) refresh();
}

void PooledList::refresh() {
    // Lowered before the nodes are filled, so a change made while they fill is served in the next
    // frame.
    m_bChangedTransform = false;
    const int first = arrange();
    for (int node = 0; node < contentParent->childCount(); ++node) show(node, first);
    endBuild();
}

void PooledList::sizeContent() {
    const float length = pitch() * float(rows()) + shape_.end;
    const Vec2 size = content->size();
    content->setSize(shape_.horizontal ? Vec2{length, size.y} : Vec2{size.x, length});
}

int PooledList::arrange() {
    sizeContent();
    // One that has become shorter ends where it ends; the spring at its end is for fingers.
    if (const auto* view = object().get<engine::ScrollView>(); std::exchange(isRefilled_, false) && view)
        if (const Vec2 back = view->overshoot(); back != Vec2()) moveTo(content->position() + Vec3(back));
    const int row = int(std::floor(scrolled() / pitch())), nodes = contentParent->childCount();
    if (shape_.keepsItems && nodes > 0) {
        // With 3 columns and 24 nodes, going from row 4 to row 6 gives 6: the first six nodes move
        // to the end and take rows 12 and 13, while the others keep their items. The remainder
        // spares whole rounds and keeps its sign, so a move back runs the second loop.
        int wraps = (row - lastPos.value_or(row)) * shape_.columns % nodes;
        for (; wraps > 0; --wraps) contentParent->child(0)->moveToLast();
        for (; wraps < 0; ++wraps) contentParent->child(nodes - 1)->setSiblingIndex(0);
    }
    lastPos = row;
    return row * shape_.columns;
}

bool PooledList::show(int node, int firstItem) {
    Object& shown = *contentParent->child(node);
    const int item = firstItem + node;
    // The row of a node above the first item is below 0.
    const float row = std::floor(float(item) / float(shape_.columns)) + 0.5f;
    const float column = shape_.firstColumn + float(node % shape_.columns) * shape_.columnStep;
    // Vertical places count from the middle: with 10 rows and a pitch of 100, row 0 lies at 450
    // and row 9 at -450.
    shown.setPosition(
        shape_.horizontal ? Vec3{pitch() * row, 0} : Vec3{column, pitch() * (float(rows()) * 0.5f - row)});
    const bool hasItem = item >= 0 && item < int(m_ItemsList.size());
    shown.setActive(hasItem);
    if (!hasItem) return false;
    if (auto* filled = shown.get<IListNode>()) filled->UpdateData(m_ItemsList[size_t(item)]);
    return true;
}

// --- a node a frame ---

void PooledList::build(engine::Callback<void()> endCallback) {
    initilize();
    stopBuild();
    // stopBuild leaves earlier callbacks queued, so they are called together with this one.
    waiting_.push_back(std::move(endCallback));
    if (!object().isActive()) m_bChangedTransform = true; // it is filled when it is shown
    run(buildNodes());
}

engine::Routine PooledList::buildNodes() {
    updating = true;
    const int first = arrange();
    for (int node = 0; node < contentParent->childCount(); ++node)
        if (show(node, first)) co_await engine::nextFrame();
    updating = false;
    endBuild();
}

void PooledList::endBuild() {
    // The queue is emptied before the calls, so a callback that builds again waits for the new
    // end.
    for (const auto& ended : std::exchange(waiting_, {})) ended();
}

// What it has not reached is left to the next refresh.
void PooledList::stopBuild() {
    if (!std::exchange(updating, false)) return;
    stopRoutines();
    m_bChangedTransform = true;
}
