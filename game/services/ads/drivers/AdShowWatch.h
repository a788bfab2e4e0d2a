#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Says when to stop waiting for the end of a full-screen ad. The game does not save while it waits, so a network
/// that never opens the ad, or never reports its end, must not keep it waiting for good.
class AdShowWatch : public Component {
public:
    static constexpr float LongestShowSeconds = 90;
    static constexpr float LongestSecondsInFocus = 10;  // an ad takes the focus: none has come, or it is gone

    static AdShowWatch& Begin();  // on an object of its own that outlives scenes; the caller destroys it
    bool IsOverdue() const;

protected:
    void OnFocus(bool focused) override;

private:
    double showLimit = 0, limit = 0;

    static void Describe(TypeBuilder<AdShowWatch>& type);
    friend TypeAccess;
};
