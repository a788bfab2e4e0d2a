#include "game/services/ads/networks/AdStandInScript.h"
#include "engine/core/TypeBuilder.h"

void AdStandInScript::Describe(TypeBuilder<AdStandInScript>& type) {
    type.Name("Game", "AdStandInScript");
    type.Base<Asset>();
    type.Field("caption", &AdStandInScript::caption);
    type.Field("starts", &AdStandInScript::starts);
    type.Field("loadsFilmsByItself", &AdStandInScript::loadsFilmsByItself);
    type.Field("after", &AdStandInScript::after);
    type.Field("filmSeconds", &AdStandInScript::filmSeconds);
    type.Field("rewarded", &AdStandInScript::rewarded);
    type.Field("interstitial", &AdStandInScript::interstitial);
    type.Field("banner", &AdStandInScript::banner);
}
template struct Registered<AdStandInScript>;
