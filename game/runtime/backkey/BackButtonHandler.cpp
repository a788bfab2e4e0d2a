#include "game/runtime/backkey/BackButtonHandler.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

Ref<BackButtonHandler> BackButtonHandler::_handler;

Ref<BackButtonHandler> BackButtonHandler::Handler() {
    if (!_handler) {
        SceneObject& object = SceneObject::Create("BackButtonHandler");
        Scenes::Preserve(object);
        _handler = &object.Add<BackButtonHandler>();
    }
    return _handler;
}

void BackButtonHandler::AddHandler(IHandleBackButton* handler, int order) {
    auto place = std::upper_bound(handlers.begin(), handlers.end(), order,
                                  [](int order, const auto& each) { return order < each.second; });
    handlers.emplace(place, handler, order);
}

void BackButtonHandler::RemoveHandler(IHandleBackButton* handler) {
    auto found =
        std::find_if(handlers.begin(), handlers.end(), [&](const auto& each) { return each.first.Get() == handler; });
    if (found != handlers.end()) handlers.erase(found);
}

void BackButtonHandler::Update() {
    if (!App::BackWentDown()) return;
    auto all = handlers;  // the one that takes the key may change the list
    for (auto each = all.rbegin(); each != all.rend(); ++each)
        if (each->first && each->first->HandlesBack()) return each->first->HandleBackButton();
}

void BackButtonHandler::Describe(TypeBuilder<BackButtonHandler>& type) {
    type.Name("Game", "BackButtonHandler");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<BackButtonHandler>;
