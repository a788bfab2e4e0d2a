#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

/// Puts the text of a key into the label on its object. Without a translation the label keeps its text.
class UserInterfaceTranslator : public ZDBehaviour {
public:
    const std::string& Key() const { return _key; }
    void SetKey(const std::string& key);  // translates at once
    void Translate();

protected:
    void OnEnabled() override;

private:
    std::string _key;  // saved

    static void Describe(TypeBuilder<UserInterfaceTranslator>& type);
    friend TypeAccess;
};
