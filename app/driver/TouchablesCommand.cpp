#include "app/driver/Commands.h"
#include "app/driver/Paths.h"
#include "engine/core/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDDraggableObject.h"

using namespace engine;

void Commands::Touchables(Words& words, Answer& answer) {
    std::string room = words.Rest() + "/";
    answer.BeginList();
    for (SceneObject* object : Paths::All()) {
        if (!object->Get<IInput>() || !object->Path().starts_with(room)) continue;
        answer.BeginMap();
        answer.Name("path");
        answer.Path(object);
        answer.Name("carried");
        answer.Bool(static_cast<bool>(object->Get<ZDDraggableObject>()));
        answer.Name("at");
        Ref<Collider> area = object->Get<Collider>();
        if (area && area->IsEnabled() && !area->IsLocked() && object->IsActiveInHierarchy()) {
            Vec2 low = area->Bounds().Min(), high = area->Bounds().Max();
            answer.Plain(Vec2{(low.x + high.x) / 2, (low.y + high.y) / 2});
        } else {
            answer.Null();
        }
        answer.EndMap();
    }
    answer.EndList();
}
