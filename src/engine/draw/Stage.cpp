/*
 * Gathers canvases, cameras and drawables from the object tree into one sorted sequence of shows,
 * brings their draw lists up to date and submits them to the card. refresh() walks the tree when
 * World::treeChanges has moved or repaint() was called; update(), render() and graphicsAt() call
 * it before they use the lists, while draw() takes them as they are and so needs update() before
 * it. The lists refer to clips by index, so both must come from the same walk.
 */
#include "engine/draw/Stage.h"

#include "engine/World.h"
#include "engine/draw/Arrivals.h"
#include "engine/draw/Card.h"
#include "engine/draw/CardRoom.h"
#include "engine/draw/Screen.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

// One canvas or one camera.
struct Show {
    // One of these two is set before order() or view() is called; without a canvas both follow
    // camera.
    Canvas* canvas = nullptr;
    Camera* camera = nullptr;
    bool hadTarget = false; // in the last frame
    DrawList list;

    int order() const { return canvas ? canvas->order : camera->order; }
    View view() const { return canvas ? canvas->view() : camera->view(); }
};

struct InWorld {
    Drawable* drawable;
    float alpha;
    int clip;
};

struct Gathered {
    uint32_t treeChanges = 0;
    bool isOld = true;
    std::vector<std::unique_ptr<Show>> shows;
    std::vector<std::unique_ptr<Show>> spare; // their lists keep their memory
    std::vector<InWorld> inWorld;
    std::vector<ClipArea> clips;

    // What holds for the objects below one.
    struct Within {
        Show* canvas = nullptr;
        float alpha = 1;
        int clip = -1;
    };

    Show& addShow() {
        if (spare.empty()) spare.push_back(std::make_unique<Show>());
        // Shows are allocated singly, so a pointer in Within stays good while shows grows.
        Show& show = *shows.emplace_back(std::move(spare.back()));
        spare.pop_back();
        show.canvas = nullptr;
        show.camera = nullptr;
        show.hadTarget = false;
        show.list.clear();
        return show;
    }

    // Goes down the tree with its own copy of within: what an object sets reaches its children,
    // not its siblings. Two nested groups of alpha 0.5 leave 0.25 for what is below both.
    void gather(Object& object, Within within) {
        // A clip cuts what is below its object. The object's own drawables, and the clip's outer
        // link, keep the index from above.
        const int clipOfItself = within.clip;
        // Canvases and groups hold for the object's own graphics, wherever they stand among the components.
        for (Component* component : object.components()) {
            if (component->role() == Component::Role::None || !component->isEnabled()) continue;
            switch (component->role()) {
            case Component::Role::Canvas: {
                Show& show = addShow();
                show.canvas = static_cast<Canvas*>(component);
                within.canvas = &show;
                break;
            }
            case Component::Role::CanvasGroup:
                within.alpha *= static_cast<CanvasGroup*>(component)->alpha;
                break;
            case Component::Role::Clip:
                clips.push_back({static_cast<Clip*>(component), clipOfItself});
                within.clip = int(clips.size()) - 1;
                break;
            case Component::Role::Camera: addShow().camera = static_cast<Camera*>(component); break;
            default: break;
            }
        }
        Arrivals::note(object, within.alpha > 0);
        for (Component* component : object.components())
            if (component->role() == Component::Role::Drawable && component->isEnabled())
                add(*static_cast<Drawable*>(component), within, clipOfItself);
        for (int i = 0; i < object.childCount(); ++i)
            if (Object* child = object.child(i); child->isActive()) gather(*child, within);
    }

    void add(Drawable& drawable, const Within& within, int clip) {
        if (within.canvas)
            within.canvas->list.add(drawable, within.alpha, clip);
        else
            inWorld.push_back({&drawable, within.alpha, clip});
    }

    void fill(Show& show) const {
        show.list.sortByDepth(true);
        for (const InWorld& each : inWorld)
            if (show.camera->draws(each.drawable->object().layer()))
                show.list.add(*each.drawable, each.alpha, each.clip);
    }

    void refresh() {
        if (!isOld && treeChanges == World::treeChanges) return;
        std::ranges::move(shows, std::back_inserter(spare));
        shows.clear();
        inWorld.clear();
        clips.clear();
        Arrivals::beginGathering();
        gather(World::root(), {});
        // Cameras before canvases at the same number.
        std::ranges::stable_sort(
            shows, {}, [](const auto& show) { return std::pair(show->order(), show->canvas != nullptr); });
        // Cameras are filled here and not where the walk meets them, since inWorld is complete
        // only after it.
        for (auto& show : shows) {
            if (show->camera)
                fill(*show);
            else
                show->list.sortByDepth(false);
        }
        // From here on only repaint() turns it true again, which tells update() that painting has
        // moved something.
        isOld = false;
        treeChanges = World::treeChanges;
    }
};

Gathered& gathered() {
    static Gathered all;
    return all;
}

void submit(Camera& camera, const DrawList& list, const SDL_Rect& part) {
    if (!camera.target) return list.submit(part);
    SDL_Texture* const target = camera.target->onCard().texture;
    if (!target) return;
    const Card::Into drawing(target);
    if (!drawing.works)
        return logError("camera " + camera.object().name() + ": its target is no target texture");
    // Colours are multiplied by alpha: red 1 at alpha 0.5 gives 127.5 + 0.5, so 128, and tinted(1)
    // is the alpha itself.
    const auto tinted = [&](float value) { return Uint8(value * camera.background.a * 255 + 0.5f); };
    SDL_SetRenderDrawColor(Card::renderer, tinted(camera.background.r), tinted(camera.background.g),
        tinted(camera.background.b), tinted(1));
    SDL_RenderClear(Card::renderer);
    list.submit({0, 0, camera.target->width(), camera.target->height()});
}

} // namespace

void Stage::update() {
    Gathered& all = gathered();
    // Comes before the rounds: a copy that has to be replaced calls repaint(), and the first
    // refresh() takes that in.
    Texture::uploadWritten();
    const bool isFull = CardRoom::isFull();
    // On a full card everything is painted anew, so that what is on show is painted between
    // beginPainting() and dismissUnseen().
    if (isFull) {
        repaint();
        CardRoom::beginPainting();
    }
    // Painting may move a texture on the card. What was painted with its old place is then painted once more.
    for (int round = 0; round < 2; ++round) {
        all.refresh();
        for (auto& show : all.shows)
            if (show->canvas) show->canvas->fit();
        for (auto& show : all.shows) {
            show->list.update(show->view(), all.clips);
            // Who shows a camera's target may be drawn before the camera, and needs one more frame.
            const bool hasTarget = show->camera && show->camera->target;
            // The exchange stands first so that hadTarget is brought up to date in either case.
            if (std::exchange(show->hadTarget, hasTarget) || hasTarget) Changes::addAll();
        }
        // A second round runs only if painting called repaint(). What turns old in that one waits
        // for the next refresh().
        if (!all.isOld) break;
    }
    Arrivals::endFrame();
    if (isFull) CardRoom::dismissUnseen();
}

void Stage::draw(const SDL_Rect& part) {
    Gathered& all = gathered();
    SDL_SetRenderDrawBlendMode(Card::renderer, SDL_BLENDMODE_NONE);
    SDL_SetRenderDrawColor(Card::renderer, 0, 0, 0, 255);
    SDL_RenderFillRect(Card::renderer, &part);
    for (auto& show : all.shows) {
        if (show->camera)
            submit(*show->camera, show->list, part);
        else
            show->list.submit(part);
    }
}

void Stage::render(Camera& camera) {
    if (!Card::renderer) return;
    // Makes Texture::comesLater() answer false, so pictures aren't put off to a later frame.
    const Texture::Complete complete;
    Gathered& all = gathered();
    all.refresh();
    Show show;
    show.camera = &camera;
    all.fill(show);
    Texture::uploadWritten();
    show.list.update(show.view(), all.clips);
    const Vec2 whole = Screen::size();
    submit(camera, show.list, {0, 0, int(whole.x), int(whole.y)});
}

std::vector<Drawable*> Stage::graphicsAt(Vec2 point) {
    Gathered& all = gathered();
    all.refresh();
    std::vector<Drawable*> found;
    // From the back of both sequences, so the topmost drawable comes first in the result. Cameras
    // are passed over.
    for (auto above = all.shows.rbegin(); above != all.shows.rend(); ++above) {
        const auto& show = *above;
        if (!show->canvas) continue;
        show->canvas->fit();
        const Vec2 place = show->view().fromScreen(point);
        const auto isInClips = [&](int clip) {
            // The point must lie in the clip and in those around it. An outer index is smaller
            // than the clip's own, or -1, so the loop ends.
            for (; clip >= 0; clip = all.clips[clip].outer) {
                const Object& area = all.clips[clip].clip->object();
                if (!area.rect().contains(area.matrix().unproject(place))) return false;
            }
            return true;
        };
        const auto& items = show->list.items();
        for (auto item = items.rbegin(); item != items.rend(); ++item) {
            Drawable& drawable = *item->drawable;
            if (drawable.takesPointer && drawable.contains(drawable.object().matrix().unproject(place)) &&
                isInClips(item->clip))
                found.push_back(&drawable);
        }
    }
    return found;
}

void Stage::repaint() {
    // Only marks, so it can be called in the midst of painting without touching the lists in use.
    gathered().isOld = true;
}

} // namespace engine
