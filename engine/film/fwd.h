#pragma once

namespace engine {

class Theora;
class VideoClip;
class VideoPlayer;

}
