#pragma once

#include <memory>
#include <string>

struct SDL_Window;

namespace engine {

/// How the screen comes into a window. It owns that.
class Display {
 public:
  virtual ~Display();
  Display(const Display&) = delete;
  Display& operator=(const Display&) = delete;

  /// Shows what is new, or everything if the window has lost it. Returns false if that can't be done any more.
  virtual bool Show(bool is_lost) = 0;
  SDL_Window* window() const { return window_; }

  // These throw std::runtime_error where there is no such thing.
  static std::unique_ptr<Display> OnCpu(const std::string& title);
  /// `may_be_software` takes a driver, too, that does the card's work on the CPU.
  static std::unique_ptr<Display> OnGpu(const std::string& title, bool may_be_software);

 protected:
  Display(const std::string& title, uint32_t flags);

 private:
  SDL_Window* window_;
};

}  // namespace engine
