/*
 * Plays the game's WAV files by adding up to eight of them into one stream. A sound is converted
 * to the mixer's format when it is first played and then kept, and a channel only points at it.
 * SDL calls mix() on its own thread whenever the device needs more, so the game changes channels
 * under Locked. PA_Open comes first; until it has found a device, playing does nothing beyond
 * checking that the file exists.
 */
#include "Src/SrcPSDL/Mixer.hpp"

#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <map>
#include <memory>
#include <span>
#include <stdexcept>
#include <vector>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Src/Engine.hpp"

namespace {

using Sound = std::vector<std::int16_t>;

constexpr int rate = 22'050;  // all sounds are mixed as 16-bit numbers in one channel

struct Channel {
    const Sound* sound = nullptr;
    std::size_t heard = 0;
    bool goesOn = false;  // from the beginning again

    // An empty sound is free from the start, so next() is never called on it, even when it should
    // go on.
    bool isFree() const { return !sound || heard == sound->size(); }
    int next() {
        const int sample = (*sound)[heard++];
        // Going back at once means that a repeating sound never counts as free: it holds its
        // channel until PA_Silence or PA_Close.
        if (goesOn && isFree()) heard = 0;
        return sample;
    }
};

// The device's own thread takes what it needs from the channels; the device is locked while they change.
struct Mixer {
    std::array<Channel, 8> channels;
    SDL_AudioDeviceID device = 0;
    // Channels point into this map. Adding to a std::map leaves its other elements where they are,
    // so sounds that are playing stay valid.
    std::map<std::string, Sound> sounds;  // those that were played
};

Mixer& mixer() {
    return platform::process().part<Mixer>();
}

void mix(void* of, Uint8* bytes, int length) {
    const std::span output(reinterpret_cast<std::int16_t*>(bytes), std::size_t(length) / 2);
    for (std::int16_t& sample : output) {
        int sum = 0;
        for (Channel& channel : static_cast<Mixer*>(of)->channels)
            if (!channel.isFree()) sum += channel.next();
        // Loud sounds together can leave the 16-bit range: 30,000 + 10,000 is held at 32,767,
        // where a plain cast would wrap round to a negative number.
        sample = std::int16_t(std::clamp(sum, -32'768, 32'767));
    }
}

Sound load(const std::filesystem::path& file) {
    SDL_AudioSpec format;
    Uint8* bytes = nullptr;
    Uint32 length = 0;
    if (!SDL_LoadWAV(file.c_str(), &format, &bytes, &length)) throw std::runtime_error(SDL_GetError());
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> recorded(bytes, SDL_FreeWAV);
    const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> stream(
        SDL_NewAudioStream(format.format, format.channels, format.freq, AUDIO_S16SYS, 1, rate),
        SDL_FreeAudioStream);
    // The flush brings out the last samples, which the stream may otherwise hold back while it
    // waits for more input.
    if (!stream || SDL_AudioStreamPut(stream.get(), bytes, int(length)) != 0 ||
        SDL_AudioStreamFlush(stream.get()) != 0)
        throw std::runtime_error(SDL_GetError());
    Sound sound(std::size_t(SDL_AudioStreamAvailable(stream.get())) / 2);
    SDL_AudioStreamGet(stream.get(), sound.data(), int(sound.size() * 2));
    return sound;
}

// Nothing is heard of a file that is damaged, and the game goes on.
Sound loadOrSilence(const std::filesystem::path& file) {
    try {
        return load(file);
    } catch (const std::exception& problem) {
        platform::logError("No sound from " + file.string() + ": " + problem.what(), "Game");
        // The empty sound is kept like a good one, so a damaged file is read and logged once, not
        // at each play.
        return {};
    }
}

// Nobody else may look at the channels while this lives.
struct Locked {
    Locked() { SDL_LockAudioDevice(mixer().device); }
    ~Locked() { SDL_UnlockAudioDevice(mixer().device); }
};

}  // namespace

void PA_Open() {
    SDL_AudioSpec wanted{};
    wanted.freq = rate;
    wanted.format = AUDIO_S16SYS;
    wanted.channels = 1;
    wanted.samples = 512;
    wanted.callback = mix;
    wanted.userdata = &mixer();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        mixer().device = SDL_OpenAudioDevice(nullptr, false, &wanted, nullptr, 0);
    if (!mixer().device) return platform::logInfo(std::string("No sound: ") + SDL_GetError(), "Game");
    // SDL opens a device paused; mix() isn't called before this.
    SDL_PauseAudioDevice(mixer().device, false);
}

void PA_Close() {
    // Closed first, because mix() reads the channels and sounds that the next line throws away.
    SDL_CloseAudioDevice(mixer().device);
    mixer() = {};
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

static void play(const std::string& name, bool goesOn) {
    const auto file = engine().folder / "Sounds" / (name + ".wav");
    // Comes before the check for a device, so a wrong name in a script is noticed on a silent
    // machine too.
    if (!std::filesystem::exists(file)) throw std::invalid_argument("there is no sound \"" + name + "\"");
    if (!mixer().device) return;
    auto known = mixer().sounds.find(name);
    if (known == mixer().sounds.end()) known = mixer().sounds.emplace(name, loadOrSilence(file)).first;
    // Taken only after loading, so that reading a file doesn't hold up the sounds already playing.
    const Locked locked;
    auto channel = std::ranges::find_if(mixer().channels, &Channel::isFree);
    if (channel != mixer().channels.end()) *channel = {.sound = &known->second, .goesOn = goesOn};
}

void PA_Play(const std::string& name) {
    play(name, false);
}
void PA_Murmur(const std::string& name) {
    play(name, true);
}

void PA_Silence() {
    const Locked locked;
    mixer().channels = {};
}
