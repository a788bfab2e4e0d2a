#include "game/menus/widgets/UIPopUpBalloonCrossPromo.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "game/runtime/texts/UserInterfaceTranslator.h"

void UIPopUpBalloonCrossPromo::ShowPopup(const std::string& message, bool showOkButton, const std::string& okButtonText,
                                         Sprite* iconImage, std::function<void()> okCallBack) {
    Show();
    Message->SetKey(message);
    Tweens::Start(&Owner(),
                  {.kind = TweenKind::ScaleTo, .to = Vec2{0.5f, 0.5f}, .time = 0.5f, .ease = Ease::OutElastic});
    Ok->Owner().Below<UserInterfaceTranslator>(Inactive::Include)->SetKey(okButtonText);
    icon->sprite = iconImage;
    onOk = std::move(okCallBack);
    Ok->OnClick.RemoveAllListeners();
    Ok->OnClick.Add(this, &UIPopUpBalloonCrossPromo::OkClicked);
    Ok->Owner().SetActive(showOkButton);
}

void UIPopUpBalloonCrossPromo::OkClicked() {
    if (auto callback = onOk) callback();  // a copy: it may show the popup anew
}

void UIPopUpBalloonCrossPromo::Describe(TypeBuilder<UIPopUpBalloonCrossPromo>& type) {
    type.Name("Game", "UIPopUpBalloonCrossPromo");
    type.Base<UIPopup>();
    type.NeverSaved();
    type.Field("Message", &UIPopUpBalloonCrossPromo::Message);
    type.Field("Ok", &UIPopUpBalloonCrossPromo::Ok);
    type.Field("icon", &UIPopUpBalloonCrossPromo::icon);
}
template struct Registered<UIPopUpBalloonCrossPromo>;
