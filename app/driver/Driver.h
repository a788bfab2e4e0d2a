#pragma once
#include <string>
#include <string_view>

/// Lets a script or a tester play the real game: each line is a command and gets one line of JSON as its
/// answer. Time stands still between commands.
namespace Driver {
void HearLog();  // so that `log` tells what is said from now on
void Run();      // until the input ends or the game quits
std::string Obey(std::string_view line);
}
