#include "engine/scene/frame/Phases.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/TrailRenderer.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/render/text/GlyphAtlas.h"

namespace engine {

void Phases::Draw(bool picture) {
    ParticleSystem::AdvanceAll();
    TrailRenderer::AdvanceAll();
    DrawOrder::Refresh();
    bool isWanted = Camera::AdvanceEffects();
    if (!Screen::IsOpen() || (!picture && !isWanted)) return;
    if (!isWanted && Screen::PutsOffDrawing()) return;
    GlyphAtlas::Tidy();
    Screen::Draw();
    if (picture && !Screen::IsShown()) Screen::Show();
}

}
