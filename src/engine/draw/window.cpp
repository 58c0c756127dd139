/*
 * Opens an SDL window, shows the screen in it and turns SDL's events into calls on Input, Screen
 * and FrameLoop. The constructor picks the display and hooks ReadEvents and Show into phases of
 * the frame loop. is_lost_ links the two: window events set it, and the next Show hands it to the
 * display and clears it. SDL counts rows from the top and the engine from the bottom, so places
 * are flipped on the way in.
 */
#include "engine/draw/window.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/material/texture.h"
#include "engine/render/screen.h"

namespace engine {

// Each success here must be matched by one SDL_QuitSubSystem, for SDL counts them: WithRoomFor
// does it at once, the constructor leaves it to the destructor.
static void FindDisplay() {
  if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) throw std::runtime_error("there is no display");
  // Otherwise SDL catches SIGINT and SIGTERM and makes SDL_QUIT events of them.
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is no mouse
  // Else SDL hands the CPU's pixels to OpenGL, whole screens at a time, and without a card the CPU does that work too.
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
}

Vector2 Window::WithRoomFor(Vector2 size) {
  constexpr float kPart = 0.85f;  // of the display
  FindDisplay();
  SDL_Rect room{};
  const bool is_known = SDL_GetDisplayUsableBounds(0, &room) == 0;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  // A size of 1000 by 2000 in a room of 1920 by 1000 gives min(1.92, 0.5) * 0.85 = 0.425, so 425
  // by 850. The factor never exceeds 1, and an unknown room leaves the size as it is.
  return is_known ? size * std::min(1.0f, kPart * std::min(room.w / size.x, room.h / size.y)) : size;
}

Window::Window(Look look, PaintedBy painter) : look_(std::move(look)) {
  FindDisplay();
  if (painter != PaintedBy::Cpu) {
    try {
      Open(true, painter == PaintedBy::Gpu);
    } catch (const std::exception& error) {
      The<Log>().Info(std::string("The CPU paints: ") + error.what());
    }
  }
  if (!display_) Open(false, false);
  const auto take_part = [this](FrameLoop::Phase phase, void (Window::*call)()) {
    // A weak pointer, since a shared one in the call would keep open_ alive and the test would
    // never fail.
    The<FrameLoop>().At(phase, [this, call, open = std::weak_ptr(open_)] {
      if (!open.expired()) (this->*call)();
    });
  };
  take_part(FrameLoop::Phase::Input, &Window::ReadEvents);
  take_part(FrameLoop::Phase::Draw, &Window::Show);
}

/// The system wants the uppermost row first.
static void SetIcon(SDL_Window* window, const Texture& icon) {
  std::vector<Pixel> pixels;
  for (int y = icon.Height() - 1; y >= 0; --y) {
    for (int x = 0; x < icon.Width(); ++x) pixels.push_back(icon.Get(x, y));
  }
  // The surface only borrows the pixels, so they must outlive it; SDL_SetWindowIcon makes its own
  // copy. The pitch and format need a Pixel of four bytes in the order RGBA.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), icon.Width(), icon.Height(), 32,
                                                            icon.Width() * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

void Window::Open(bool on_gpu, bool may_be_software) {
  display_ = on_gpu ? Display::OnGpu(look_.title, may_be_software) : Display::OnCpu(look_.title);
  if (look_.icon) SetIcon(display_->window(), *look_.icon);
}

Window::~Window() {
  // The display's window must go before the video subsystem that it lives in.
  display_ = nullptr;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Show() {
  if (display_->Show(std::exchange(is_lost_, false))) return;
  display_ = nullptr;  // first, for one window can't have both
  Open(false, false);
  // This frame isn't shown. The new window is still empty, so the next Show has to tell the
  // display that nothing is left.
  is_lost_ = true;
}

// ---- What the person does

Vector2 Window::ToScreen(int x, int y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(display_->window(), &width, &height);
  // Half is added to hit the middle of a pixel. In a window of 200 by 100 the mouse at (0, 99)
  // gives (0.0025, 0.005), which on a screen of 400 by 200 is (1, 1).
  Vector2 part((x + 0.5f) / width, 1 - (y + 0.5f) / height);
  return part * The<Screen>().Size();
}

void Window::ReadEvents() {
  for (SDL_Event event; SDL_PollEvent(&event);) Read(event);
}

void Window::Read(const SDL_Event& event) {
  FrameLoop& loop = The<FrameLoop>();
  Input& input = The<Input>();
  switch (event.type) {
    case SDL_QUIT:
      return loop.Quit();
    case SDL_WINDOWEVENT:
      is_lost_ = true;  // whatever happened to the window
      if (event.window.event == SDL_WINDOWEVENT_RESIZED) The<Screen>().Resize(event.window.data1, event.window.data2);
      // With a button held the pointer stays where it was, so that a drag over the edge isn't cut
      // off.
      if (event.window.event == SDL_WINDOWEVENT_LEAVE && !SDL_GetMouseState(nullptr, nullptr))
        input.Move(Input::kMouse, {-1, -1});  // over nothing any more
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) loop.SetPaused(true);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) loop.SetPaused(false);
      return;

    case SDL_MOUSEMOTION:
      return input.Move(Input::kMouse, ToScreen(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return input.Press(Input::kMouse, ToScreen(event.button.x, event.button.y));
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT) input.Lift(Input::kMouse);
      return;
    case SDL_MOUSEWHEEL:
      return input.TurnWheel({event.wheel.preciseX, event.wheel.preciseY});
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return ReadFinger(event.tfinger.fingerId, {event.tfinger.x, 1 - event.tfinger.y}, event.type);

    case SDL_TEXTINPUT:
      return input.Type(event.text.text);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return ReadKey(event.key.keysym.sym, event.type == SDL_KEYDOWN, event.key.keysym.mod & KMOD_CTRL);
  }
}

void Window::ReadFinger(int64_t id, Vector2 place, uint32_t kind) {
  constexpr int64_t kNone = -1;
  // The index in fingers_ is the number that Input sees, so it must not change while the finger is
  // down. With ids 7 and 9 at 0 and 1, lifting 7 leaves a gap, and a new id 12 takes number 0
  // while 9 stays 1.
  auto found = std::ranges::find(fingers_, id);
  if (found == fingers_.end() && kind == SDL_FINGERDOWN) {
    found = std::ranges::find(fingers_, kNone);
    if (found == fingers_.end()) found = fingers_.insert(found, kNone);
    *found = id;
  }
  if (found == fingers_.end()) return;
  int finger = static_cast<int>(found - fingers_.begin());
  Vector2 pixel = place * The<Screen>().Size();
  if (kind == SDL_FINGERDOWN) The<Input>().Press(finger, pixel);
  if (kind == SDL_FINGERMOTION) The<Input>().Move(finger, pixel);
  if (kind == SDL_FINGERUP) {
    The<Input>().Lift(finger);
    *found = kNone;
  }
}

void Window::ReadKey(int key, bool is_down, bool has_control) {
  static const std::pair<int, Key> keys[] = {
      {SDLK_ESCAPE, Key::Back},  {SDLK_AC_BACK, Key::Back}, {SDLK_LEFT, Key::Left},    {SDLK_RIGHT, Key::Right},
      {SDLK_UP, Key::Up},        {SDLK_DOWN, Key::Down},    {SDLK_KP_0, Key::Keypad0}, {SDLK_KP_1, Key::Keypad1},
      {SDLK_KP_2, Key::Keypad2}, {SDLK_KP_3, Key::Keypad3}, {SDLK_KP_4, Key::Keypad4}, {SDLK_KP_5, Key::Keypad5},
      {SDLK_KP_6, Key::Keypad6}, {SDLK_KP_7, Key::Keypad7}, {SDLK_KP_8, Key::Keypad8}, {SDLK_KP_9, Key::Keypad9}};
  static const std::pair<int, EditKey> edit_keys[] = {
      {SDLK_BACKSPACE, EditKey::Backspace}, {SDLK_DELETE, EditKey::Delete},  {SDLK_LEFT, EditKey::Left},
      {SDLK_RIGHT, EditKey::Right},         {SDLK_HOME, EditKey::Start},     {SDLK_END, EditKey::End},
      {SDLK_RETURN, EditKey::Enter},        {SDLK_KP_ENTER, EditKey::Enter}, {SDLK_TAB, EditKey::Tab}};
  Input& input = The<Input>();
  for (const auto& [code, meaning] : keys) {
    if (code == key) is_down ? input.PressKey(meaning) : input.LiftKey(meaning);
  }
  if (!is_down) return;
  // Left and right are in both lists, so a press holds a Key and types an EditKey too. SDL repeats
  // key down events while a key is held, and each repeat types again.
  for (const auto& [code, meaning] : edit_keys) {
    if (code == key) input.Type(meaning);
  }
  if (key == SDLK_v && has_control) {
    char* text = SDL_GetClipboardText();
    input.Type(std::string(text));
    SDL_free(text);
  }
}

}  // namespace engine
