#include "game/services/ads/networks/AdScreen.h"
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "game/kit/Objects.h"

void AdScreen::AllowClosing(bool byButton, bool byBackKey) {
    Kit::Show(closeButton, byButton);
    closesByBackKey = byBackKey;
}

void AdScreen::MoveToBottom() {
    const float height = strip->AnchorMax().y - strip->AnchorMin().y;
    strip->SetAnchorMin({strip->AnchorMin().x, 0});
    strip->SetAnchorMax({strip->AnchorMax().x, height});
}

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
    type.Method("Back", &AdScreen::Back);
    type.Field("caption", &AdScreen::caption);
    type.Field("strip", &AdScreen::strip);
    type.Field("progressBar", &AdScreen::progressBar);
    type.Field("closeButton", &AdScreen::closeButton);
    type.Field("floaters", &AdScreen::floaters);
    type.Field("wasClosed", &AdScreen::wasClosed);
}
template struct Registered<AdScreen>;
