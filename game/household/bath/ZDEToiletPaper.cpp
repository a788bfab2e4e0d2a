#include "game/household/bath/ZDEToiletPaper.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/spawners/ZDClickSpawner.h"

void ZDEToiletPaper::Start() {
    FillFromCildren(spawner);
    Draggable()->OnDestroyEvent.Add(this, &ZDEToiletPaper::HandleDestroy);
    if (!holderSprite)
        Log::Error(
            "<color=#ff1493ff><b><size=20>Please set up your toiletpaper properly (holderSprite)!</size></b></color>",
            &Owner());
    SetEmpty(isEmpty);
}

void ZDEToiletPaper::ChangeToEmpty() { SetEmpty(true); }
void ZDEToiletPaper::ChangeToFull() { SetEmpty(false); }
void ZDEToiletPaper::HandleDestroy(Object*) { ChangeToFull(); }

void ZDEToiletPaper::SetEmpty(bool empty) {
    isEmpty = empty;
    if (Ref<SpriteRenderer> picture = Draggable()->Sprites()->MainSprite())
        picture->sprite = empty ? emptySprite : fullSprite;
}

void ZDEToiletPaper::Describe(TypeBuilder<ZDEToiletPaper>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEToiletPaper");
    type.Base<ZDInteractive>();
    type.Field("fullSprite", &ZDEToiletPaper::fullSprite);
    type.Field("emptySprite", &ZDEToiletPaper::emptySprite);
    type.Field("holderSprite", &ZDEToiletPaper::holderSprite);
    type.Field("isEmpty", &ZDEToiletPaper::isEmpty);
    type.Field("spawner", &ZDEToiletPaper::spawner);
    type.Method("ChangeToEmpty", &ZDEToiletPaper::ChangeToEmpty);
    type.Method("ChangeToFull", &ZDEToiletPaper::ChangeToFull);
}
template struct Registered<ZDEToiletPaper>;
