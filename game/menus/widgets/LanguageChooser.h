#pragma once
#include <string>
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Makes the value selector on its object choose the game's language, for good. The selector's target is the label
/// that shows it.
class LanguageChooser : public ZDBehaviour {
public:
    std::vector<std::string> languages;  // by their English names
    std::vector<std::string> ownNames;   // what each calls itself

protected:
    void Start() override;

private:
    void ShowName(int index, Graphic* label);
    void Choose(int index, Graphic* label);

    static void Describe(TypeBuilder<LanguageChooser>& type);
    friend TypeAccess;
};
