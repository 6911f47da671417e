// The base of all scrolling lists. However many items a list has, it makes only as many nodes as fill its
// view and one row more; as its content moves, it places them anew and hands them other items.
//
// It stands on the scroll view, whose rectangle is what one sees. To fill it:
//
//     list.resetListView();
//     list.setListItemTemplate(row);
//     for (const auto& friend_ : friends) list.AddListItemData(friend_);
//     list.UpdateContent(true);
#pragma once

#include "engine/scene/Template.h"
#include "shell/lists/IListNode.h"
#include "toolkit/action/Action.h"

#include <optional>

class PooledList : public Vel::Action {
public:
    // No nodes and no items.
    void resetListView();
    // Makes the nodes. Those that there were are destroyed at once.
    void setListItemTemplate(const engine::Template& node);
    void AddListItemData(ListItem item);
    // No items; the nodes stay, and so does the place that one has scrolled to.
    void resetItemsList();

    // The parent of the nodes, then all that is active below it.
    std::vector<engine::Object*> getNowVisibleItems() const;

    // Called with the item that the player chose.
    void SetSelectCallback(engine::Callback<void(ListItem)> callback) { chosen_ = std::move(callback); }
    // Sent up by its node.
    void SelectListNodeCallback(const ListItem& item) { chosen_(item); }

    engine::Ref<engine::Object> content, contentParent; // what the scroll view moves, and the nodes' parent
    float m_mergin;                                     // between rows

    void created() override { initilize(); }
    void lateFrame() override;
    void hidden() override { stopBuild(); }

    REFLECT(PooledList, content, contentParent, m_mergin, SelectListNodeCallback)

protected:
    struct Shape {
        bool horizontal = false;
        int columns = 1;
        float firstColumn = 0, columnStep = 0; // where the columns stand
        float margin = 0;                      // between rows
        float end = 0;                         // kept free after the last row
        float leastMove = 0;                   // shorter moves wait until they add up to it
        bool keepsItems = true;                // a node in view keeps its item while others wrap around
        bool returnsHome = true;               // a reset takes the content back to its beginning
    };
    explicit PooledList(const Shape& shape) : m_mergin(shape.margin), shape_(shape) {}

    // Once, before anything else; a list is often filled before it is shown.
    void initilize();

    // Fills a node a frame, then calls back. For a list that is hidden or filled anew meanwhile the call
    // waits until all of it is shown.
    void build(engine::Callback<void()> endCallback);

    bool hasTemplate() const { return nodeLength_ > 0; }
    float pitch() const { return nodeLength_ + m_mergin; } // from one row to the next
    void sizeContent();
    // Takes the content to a place, whatever a finger has set going.
    void moveTo(engine::Vec3 place);
    engine::Vec3 home() const { return *defaultPos; }

    std::vector<ListItem> m_ItemsList;
    bool m_bChangedTransform = false; // a refresh is due

private:
    float along(engine::Vec2 size) const { return shape_.horizontal ? size.x : size.y; }
    float scrolled() const;
    int rows() const;
    void destroyNodes();
    void stopBuild();
    engine::Routine buildNodes();
    void endBuild();

    // The steps of a refresh: the content's size and the order of the nodes, which returns the first node's
    // item; then each node, which tells whether there was an item for it.
    void refresh();
    int arrange();
    bool show(int node, int firstItem);

    const Shape shape_;
    float nodeLength_ = 0;                          // 0 without a template
    bool updating = false;                          // a build runs
    bool isRefilled_ = false;                       // since the last refresh
    std::vector<engine::Callback<void()>> waiting_; // for the end of a build
    engine::Callback<void(ListItem)> chosen_;
    float foldPos_ = 0;         // how far it was scrolled when a move was last seen
    std::optional<int> lastPos; // the first row in view at the last refresh
    std::optional<engine::Vec3> defaultPos;
};
