#pragma once
#include <string>
#include <string_view>

namespace engine {

/// The keyboard for texts, which covers half the screen of a phone and is therefore only open while a field
/// wants it. The back key closes it.
class Keyboard {
public:
    static void Open();
    static void Close();
    static bool IsOpen();

    static constexpr std::string_view SelectAll = "\x01";

    /// What came since the last call: UTF-8, "\b" for the backspace key, "\n" for Enter, `SelectAll` for Ctrl+A.
    static std::string TakeTyped();
    static void Type(std::string_view text);  // for the window and tests; nothing while closed
};

}
