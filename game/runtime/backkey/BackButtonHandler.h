#pragma once
#include <utility>
#include <vector>
#include "engine/scene/Component.h"
#include "game/runtime/backkey/IHandleBackButton.h"

/// Gives each press of the back key to one handler: the highest order first, among equals the one that
/// came last. Rooms stand at 1, popups at 2, others usually at 100.
class BackButtonHandler : public Component {
public:
    static Ref<BackButtonHandler> Handler();  // made on first use, outlives scenes

    void AddHandler(IHandleBackButton* handler, int order);
    void RemoveHandler(IHandleBackButton* handler);

protected:
    void Update() override;

private:
    static Ref<BackButtonHandler> _handler;
    std::vector<std::pair<Ref<IHandleBackButton>, int>> handlers;  // ascending

    static void Describe(TypeBuilder<BackButtonHandler>& type);
    friend TypeAccess;
};
