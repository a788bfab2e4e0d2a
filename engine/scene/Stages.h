#pragma once
#include <string>
#include <vector>

/// Test stages: the folders of `tests/stages`. A stage is content that is not shipped. The one in use lies in front of
/// the game's content: it can use all of that, and where both have a name, the stage's counts.
namespace engine::Stages {

std::vector<std::string> Names();               // none where the game runs without its sources
std::string Holding(const std::string& scene);  // the stage that has a file of this name; empty when none has
/// To be called before any content is loaded. Replaces the stage in use; throws when there is no such stage.
void Use(const std::string& stage);
std::string Folder();  // of the stage in use; empty when there is none

}
