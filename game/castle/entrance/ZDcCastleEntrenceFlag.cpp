#include "game/castle/entrance/ZDcCastleEntrenceFlag.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"

void ZDcCastleEntrenceFlag::Start() {
    spriteToCollor = Owner().Get<SpriteRenderer>();
    flagColorIndex = group2 ? 1 : 0;
}

void ZDcCastleEntrenceFlag::ChangeCollor() {
    ShowColor(flagColorIndex + 1);
    Kit::PlaySound(changeCollorSound);
}

void ZDcCastleEntrenceFlag::ShowColor(int number) {
    flagColorIndex = Kit::Wrapped(number, Kit::Count(flagColors));
    if (spriteToCollor && !flagColors.empty()) spriteToCollor->color = Kit::At(flagColors, flagColorIndex);
}

void ZDcCastleEntrenceFlag::Describe(TypeBuilder<ZDcCastleEntrenceFlag>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDcCastleEntrenceFlag");
    type.Base<Component>();
    type.Field("flagColors", &ZDcCastleEntrenceFlag::flagColors);
    type.Field("changeCollorSound", &ZDcCastleEntrenceFlag::changeCollorSound);
    type.Field("group2", &ZDcCastleEntrenceFlag::group2);
    type.Method("ChangeCollor", &ZDcCastleEntrenceFlag::ChangeCollor);
}
template struct Registered<ZDcCastleEntrenceFlag>;
