/*
 * Registers the text components, the language service and the TextType enum as engine types.
 * Describe functions such as TextPic's say what scripts can use.
 */
#include "text/register.h"

#include "engine/type/type_of.h"
#include "text/caret_pos_recorder.h"
#include "text/language_service.h"
#include "text/shrink_text.h"
#include "text/text_pic.h"
#include "text/ui_char_limit.h"
#include "text/ui_image_text.h"

namespace pelm {

void RegisterText() {
  engine::Type::Register<TextPic, TextType, LanguageService, CaretPosRecorder, ShrinkText, UIImageText>();
  engine::Type::Register<EmojiText, UICharLimit>();
}

}  // namespace pelm
