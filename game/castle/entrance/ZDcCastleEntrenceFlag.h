#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Color.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// A flag that steps through its colours when its group tells it to.
class ZDcCastleEntrenceFlag : public Component, public IFixture {
public:
    std::vector<Color> flagColors;
    Ref<AudioClip> changeCollorSound;
    bool group2 = false;  // one colour ahead of the others

    void ChangeCollor();

    int KeptState() const override { return flagColorIndex; }
    void TakeUpState(int state) override { ShowColor(state); }

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> spriteToCollor;
    int flagColorIndex = 0;

    void ShowColor(int number);

    static void Describe(TypeBuilder<ZDcCastleEntrenceFlag>& type);
    friend TypeAccess;
};
