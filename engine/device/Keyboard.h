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

    /// The key that went down in this frame while nobody typed a text: a digit, '\b', or a space for any other; 0 if
    /// none did. One that is held down counts once, and so does a hand that lands on several.
    static char Pressed();
    static void Press(char key);  // for the window and tests
    static void BeginFrame();
};

}
