#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// A lamp: its sprite is drawn into the light. Full light is stored as 0.125, so that there is room above.
class ZDLight : public ZDBehaviour, public IFixture {
public:
    Ref<SpriteRenderer> spriteRenderer;
    Event<> switchedOn;   // comes at every switch, whichever way it goes
    Event<> switchedOff;  // comes at every switch, whichever way it goes
    Event<bool> switched;

    bool Active() const { return active; }
    void SetActive(bool value);
    void SwitchTheLight(bool callEvents = true);
    Color color() const;  // as seen, not as stored
    void SetColor(Color value);

    static constexpr float Full = 0.125f;
    static Color AsLight(Color seen);  // alpha stays
    static Color AsSeen(Color light);

    int KeptState() const override { return active; }
    void TakeUpState(int) override { SwitchTheLight(); }

protected:
    void Wake() override;

private:
    bool active = false;

    static void Describe(TypeBuilder<ZDLight>& type);
    friend TypeAccess;
};
