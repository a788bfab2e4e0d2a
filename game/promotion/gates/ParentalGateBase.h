#pragma once
#include <optional>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/gates/IParentalGate.h"

/// What both gates share: the wait for an answer. A gate removes its view in the moment it answers.
class ParentalGateBase : public Component, public IParentalGate {
public:
    Task<bool> ShowAsync(CancelToken cancellationToken) override;
    SceneObject& View();  // the whole of what the gate is a part of
    void Remove();

protected:
    std::optional<CancelSource> _cancellationTokenSource;  // of the running show

    virtual std::optional<bool> Answer() const = 0;  // nothing while the question is open
    CancelToken ShowToken() const {
        return _cancellationTokenSource ? _cancellationTokenSource->Token() : CancelToken();
    }
    void OnDestroyed() override;

private:
    static void Describe(TypeBuilder<ParentalGateBase>& type);
    friend TypeAccess;
};
