/*
 * Paints the screen, writes it as a PNG to the file named by the first word and answers with its
 * size, like "1280 x 720 pixels".
 */
#include "engine/control/commands.h"
#include "engine/device/files.h"
#include "engine/draw/painter.h"
#include "engine/material/image_file.h"

namespace engine {

static RoutineOf<std::string> SavePicture(Words words) {
  const Texture& screen = The<Painter>().PaintScreen();
  Must(WriteFile(words[0], WritePng(screen)));
  co_return std::to_string(screen.Width()) + " x " + std::to_string(screen.Height()) + " pixels";
}

void AddPictureCommand(Commands& commands) {
  commands.Add("picture", "<file>", "saves the screen as a PNG file", SavePicture);
}

}  // namespace engine
