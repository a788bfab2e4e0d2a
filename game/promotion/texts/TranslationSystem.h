#pragma once
#include <string>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class Translator;

/// Where the texts of the promotion screens are found while playing.
class TranslationSystem : public Tracked {
public:
    static Ref<TranslationSystem> Instance();  // none while its asset is missing
    static std::string Language();             // the device's, unless a grown-up chose another

    Ref<::Translator> Translator;
};
