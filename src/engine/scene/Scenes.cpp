/*
 * Keeps the loaded scenes as references that turn empty once their object is destroyed, with one
 * of them active and one holder beside them for kept objects. Both ways of loading build a scene
 * inactive from its template, then list it, make it active if asked to or if there is no active
 * one, and switch it on. Dead entries are swept out when the list is next counted or indexed.
 */
#include "engine/scene/Scenes.h"

#include "engine/World.h"
#include "engine/scene/Template.h"
#include "engine/scene/Written.h"

namespace engine::Scenes {
namespace {

std::vector<Ref<Object>> loaded;
Ref<Object> activeScene;
Ref<Object> keptObjects;

// Makes the scene's objects, inactive.
Object* build(std::string_view name) {
    Object* scene = Template::fromFile(scenePath(name)).make(&World::root(), {}, false);
    if (scene) scene->setName(std::string(name));
    return scene;
}

void enter(Object& scene, bool active) {
    loaded.emplace_back(&scene);
    // Before its hooks run: they may ask for the active scene.
    if (active || !activeScene) setActive(scene);
    scene.setActive(true);
}

void forgetDead() {
    std::erase_if(loaded, [](const Ref<Object>& scene) { return !scene; });
}

Object* make(std::string_view name, bool active) {
    Object* scene = build(name);
    if (scene) enter(*scene, active);
    return scene;
}

} // namespace

Object* load(std::string_view name) {
    // Reading the file first leaves the old scenes untouched when it fails. The parsed file is
    // kept, so the build below doesn't parse it again.
    if (!Template::fromFile(scenePath(name))) return nullptr;
    const auto old = std::exchange(loaded, {});
    for (const Ref<Object>& scene : old)
        if (scene) scene->destroy();
    return make(name, true);
}

Object* add(std::string_view name) {
    return make(name, false);
}

Done remove(std::string_view name) {
    const Ref<Object> scene = find(name);
    if (scene) scene->destroyLater();
    // The captured reference empties once the scene is gone. With no scene of that name it is
    // empty from the start, so the answer is true at once.
    return [scene] { return !scene; };
}

Object* active() {
    forgetDead();
    // When the active scene has died, the oldest one left takes its place.
    if (!activeScene && !loaded.empty()) setActive(*loaded.front());
    return activeScene.get();
}

void setActive(Object& scene) {
    activeScene = &scene;
    World::setHome(scene);
}

Object* at(int index) {
    forgetDead();
    return index >= 0 && index < int(loaded.size()) ? loaded[index].get() : nullptr;
}

Object* find(std::string_view name) {
    for (const Ref<Object>& scene : loaded)
        if (scene && scene->name() == name) return scene.get();
    return nullptr;
}

std::vector<std::string> names() {
    forgetDead();
    std::vector<std::string> all;
    for (const Ref<Object>& scene : loaded) all.push_back(scene->name());
    return all;
}

bool exists(std::string_view name) {
    return isWritten(scenePath(name));
}

void keep(Object& object) {
    // The holder hangs from the root and is not in the list of loaded scenes, so load doesn't
    // destroy it.
    if (!keptObjects) keptObjects = &Object::create("kept", &World::root());
    object.setParent(keptObjects.get());
}

} // namespace engine::Scenes
