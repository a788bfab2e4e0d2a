#include "game/household/museum/ZDESafe.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"

void ZDESafe::Start() {
    if (Fill(click)) click->OnPointerUp.Add(this, &ZDESafe::HandleClick);
}

void ZDESafe::HandleClick(Object*, Vec2) {
    if (clicknum >= 4) clicknum = 0;
}

void ZDESafe::Describe(TypeBuilder<ZDESafe>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESafe");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDESafe>;
