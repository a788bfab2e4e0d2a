#include "app/driver/Commands.h"
#include "app/driver/Paths.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"

using namespace engine;

namespace {
/// Those with a T whose path begins with the room; an empty room stands for all.
template <class T> std::vector<SceneObject*> ObjectsIn(const std::string& room) {
    std::vector<SceneObject*> objects = Paths::All();
    std::erase_if(objects, [&](SceneObject* object) {
        return !object->Get<T>() || (!room.empty() && !object->Path().starts_with(room + "/"));
    });
    return objects;
}

void AnswerPlace(SceneObject& object, Answer& answer) {
    answer.Name("path");
    answer.Path(&object);
    answer.Name("at");
    Ref<Collider> area = object.Get<Collider>();
    if (!area || !area->IsEnabled() || area->IsLocked() || !object.IsActiveInHierarchy() ||
        area->Bounds().Size() == Vec3{})
        return answer.Null();
    Vec2 low = area->Bounds().Min(), high = area->Bounds().Max();
    answer.Plain(Vec2{(low.x + high.x) / 2, (low.y + high.y) / 2});
}

bool IsMeantFor(const ZDDraggableObject& thing, const SceneObject& receiver) {
    if (Ref<ZDHovering> region = receiver.Get<ZDHovering>()) return thing.ContainsHoverTag(region->hoverTag);
    Ref<ZDSocket> socket = receiver.Get<ZDSocket>();
    return socket && thing.ContainsSocketTag(socket->socketTag);
}
}

void Commands::Touchables(Words& words, Answer& answer) {
    answer.BeginList();
    for (SceneObject* object : ObjectsIn<IInput>(words.Rest())) {
        answer.BeginMap();
        AnswerPlace(*object, answer);
        answer.Name("carried");
        answer.Bool(static_cast<bool>(object->Get<ZDDraggableObject>()));
        answer.EndMap();
    }
    answer.EndList();
}

void Commands::Receivers(Words& words, Answer& answer) {
    const std::string room = words.Rest();
    const std::vector<SceneObject*> things = ObjectsIn<ZDDraggableObject>(room);
    answer.BeginList();
    for (SceneObject* receiver : ObjectsIn<ISensitive>(room)) {
        answer.BeginMap();
        AnswerPlace(*receiver, answer);
        answer.Name("fits");
        answer.BeginList();
        for (SceneObject* thing : things)
            if (IsMeantFor(*thing->Get<ZDDraggableObject>(), *receiver)) answer.Path(thing);
        answer.EndList();
        answer.EndMap();
    }
    answer.EndList();
}
