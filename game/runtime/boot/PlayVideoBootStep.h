#pragma once
#include <vector>
#include "game/runtime/boot/BootStepBase.h"

class BootRunner;

/// Plays a film until it ends or a finger is on the screen. One that cannot be played ends the step.
class PlayVideoBootStep : public BootStepBase {
public:
    std::vector<Ref<VideoClip>> Definitions;  // the one shaped most like the screen plays

    int Order() const override { return _order; }
    Task<> RunAsync(Ref<BootRunner> runner) override;
    Ref<VideoClip> GetVideoClip() const;

protected:
    void Wake() override;
    void Update() override;

private:
    int _order = 0;                   // saved
    Ref<VideoPlayer> _videoPlayer;    // saved
    Ref<TexturePicture> _rawTexture;  // saved

    void Fit();

    static void Describe(TypeBuilder<PlayVideoBootStep>& type);
    friend TypeAccess;
};
