#include "game/toys/paint/ZDEBrushColor.h"
#include "engine/core/TypeBuilder.h"

void ZDEBrushColor::Describe(TypeBuilder<ZDEBrushColor>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBrushColor");
    type.Base<ZDBehaviour>();
    type.Field("brushColor", &ZDEBrushColor::brushColor);
}
template struct Registered<ZDEBrushColor>;
