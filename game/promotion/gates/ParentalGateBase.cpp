#include "game/promotion/gates/ParentalGateBase.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/tasks/Cancelled.h"

Task<bool> ParentalGateBase::ShowAsync(CancelToken cancellationToken) {
    if (_cancellationTokenSource) _cancellationTokenSource->Cancel();
    const CancelToken show = _cancellationTokenSource.emplace(cancellationToken).Token();
    while (IsAlive() && !show.IsCancelled() && !Answer()) co_await NextFrame();
    if (!IsAlive()) throw Cancelled();
    // Only a show that a later one has taken over leaves the gate standing.
    if (Answer() || cancellationToken.IsCancelled()) Remove();
    if (!Answer()) throw Cancelled();
    co_return *Answer();
}

SceneObject& ParentalGateBase::View() {
    Transform* top = &Place();
    while (top->Parent()) top = top->Parent();
    return top->Owner();
}

void ParentalGateBase::Remove() { Destroy(&View()); }

void ParentalGateBase::OnDestroyed() {
    if (_cancellationTokenSource) _cancellationTokenSource->Cancel();
}

void ParentalGateBase::Describe(TypeBuilder<ParentalGateBase>& type) {
    type.Name("Game", "CrossPromo.ParentalGateBase");
    type.Base<Component, IParentalGate>();
    type.NeverSaved();
}
template struct Registered<ParentalGateBase>;
