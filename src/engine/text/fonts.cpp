#include "engine/text/fonts.h"

#include <pango/pangocairo.h>

#include "engine/base/log.h"

namespace engine {

static const std::string kOwn = "Noto Sans", kOthers = kOwn + ",Noto Sans Thai,Noto Sans CJK SC";

Fonts::Fonts() : context_(pango_font_map_create_context(pango_cairo_font_map_get_default())) {
  // Widths grow evenly with the size, so that lines break at the same places on every screen.
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  pango_cairo_context_set_font_options(context_, options);
  cairo_font_options_destroy(options);
  pango_context_set_round_glyph_positions(context_, false);
  pango_context_set_base_dir(context_, PANGO_DIRECTION_LTR);
  pango_context_set_language(context_, pango_language_from_string("zh-cn"));  // not what the machine is set to
}

const Fonts::Family& Fonts::Find(const std::string& name) {
  if (auto found = families_.find(name); found != families_.end()) return found->second;

  const std::string& wanted = name.empty() ? kOwn : name;
  if (!pango_font_map_get_family(pango_context_get_font_map(context_), wanted.c_str())) {
    The<Log>().Warning("There is no font \"" + wanted + "\" here; texts use another in its place");
  }
  Family family{wanted + "," + kOthers, 0, 0};

  constexpr int kSize = 100;
  PangoFontDescription* font = pango_font_description_new();
  pango_font_description_set_family_static(font, family.names.c_str());
  pango_font_description_set_absolute_size(font, kSize * PANGO_SCALE);
  PangoFontMetrics* metrics = pango_context_get_metrics(context_, font, pango_language_from_string("en"));
  family.ascent = static_cast<float>(pango_font_metrics_get_ascent(metrics)) / (kSize * PANGO_SCALE);
  family.descent = static_cast<float>(pango_font_metrics_get_descent(metrics)) / (kSize * PANGO_SCALE);
  pango_font_metrics_unref(metrics);
  pango_font_description_free(font);
  return families_.emplace(name, std::move(family)).first->second;
}

void Fonts::ReportMissing(char32_t character) {
  if (!missing_scripts_.insert(g_unichar_get_script(character)).second) return;
  char code[16];
  std::snprintf(code, sizeof code, "U+%04X", static_cast<unsigned>(character));
  The<Log>().Warning(std::string("No font here has the character ") + code + " or others of its script");
}

}  // namespace engine
