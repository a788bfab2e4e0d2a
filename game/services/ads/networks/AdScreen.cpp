#include "game/services/ads/networks/AdScreen.h"
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"

void AdScreen::ShowMoment(float progress) {
    if (progressBar) progressBar->Place().SetScale({progress, 1, 1});
    float phase = progress * 12;
    for (const auto& floater : floaters) {
        phase += 2;
        floater->SetAnchoredPosition({(progress - 0.5f) * 800, 60 * std::sin(phase)});
    }
}

void AdScreen::Describe(TypeBuilder<AdScreen>& type) {
    type.Name("Game", "AdScreen");
    type.Base<Component>();
    type.NeverSaved();
    type.Method("Close", &AdScreen::Close);
    type.Field("caption", &AdScreen::caption);
    type.Field("progressBar", &AdScreen::progressBar);
    type.Field("floaters", &AdScreen::floaters);
}
template struct Registered<AdScreen>;
