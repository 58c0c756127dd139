/*
 * Finds font families for texts and measures how far they reach above and below the line. Find
 * looks in families_ first; for a new name it warns if the font map lacks it, then measures a list
 * of names that begins with the wanted one and goes on with the engine's own fonts. All of this
 * uses one Pango context, which MakeContext sets up to give the same widths everywhere and warms
 * up with ReadOwnFont.
 */
#include "engine/text/fonts.h"

#include <pango/pangocairo.h>

#include "engine/base/log.h"

namespace engine {

// kOthers is built from kOwn, so kOwn has to come first.
static const std::string kOwn = "Noto Sans", kOthers = kOwn + ",Noto Sans Thai,Noto Sans CJK SC";

// Gives a share of the font's size, which fits any size: at size 100, 106496 units are 106496 /
// (100 * 1024) = 1.04.
static float FromPango(int units, float size) { return static_cast<float>(units) / (size * PANGO_SCALE); }

/// Calls with the description of a font in a size.
template <class Use>
static void WithFont(const std::string& names, float size, const Use& use) {
  PangoFontDescription* font = pango_font_description_new();
  // Pango doesn't copy the names here, so they must live until the description is freed.
  pango_font_description_set_family_static(font, names.c_str());
  pango_font_description_set_absolute_size(font, size * PANGO_SCALE);
  use(font);
  pango_font_description_free(font);
}

static Fonts::Family Measure(PangoContext* context, std::string names) {
  Fonts::Family family{std::move(names), 0, 0};
  constexpr float kSize = 100;
  WithFont(family.names, kSize, [&](PangoFontDescription* font) {
    PangoFontMetrics* metrics = pango_context_get_metrics(context, font, pango_language_from_string("en"));
    family.ascent = FromPango(pango_font_metrics_get_ascent(metrics), kSize);
    family.descent = FromPango(pango_font_metrics_get_descent(metrics), kSize);
    pango_font_metrics_unref(metrics);
  });
  return family;
}

/// Pango keeps what it has read for these.
static void ReadOwnFont(PangoContext* context) {
  // The same list that Find builds for the own font, so what is read here serves it later.
  const Fonts::Family own = Measure(context, kOwn + "," + kOthers);
  for (const PangoWeight weight : {PANGO_WEIGHT_NORMAL, PANGO_WEIGHT_BOLD}) {
    WithFont(own.names, Fonts::kShapedSize, [&](PangoFontDescription* font) {
      pango_font_description_set_weight(font, weight);
      PangoLayout* text = pango_layout_new(context);
      pango_layout_set_font_description(text, font);
      pango_layout_set_text(text, "Aa", -1);
      // A layout is shaped only when something asks for its measures; the size itself isn't
      // needed.
      pango_layout_get_size(text, nullptr, nullptr);
      g_object_unref(text);
    });
  }
}

static PangoContext* MakeContext() {
  PangoFontMap* fonts = pango_cairo_font_map_new();  // the default one belongs to a thread
  PangoContext* context = pango_font_map_create_context(fonts);
  // The context holds the font map from here on.
  g_object_unref(fonts);
  // Widths grow evenly with the size, so that lines break at the same places on every screen.
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  pango_cairo_context_set_font_options(context, options);
  cairo_font_options_destroy(options);
  pango_context_set_round_glyph_positions(context, false);
  pango_context_set_base_dir(context, PANGO_DIRECTION_LTR);
  pango_context_set_language(context, pango_language_from_string("zh-cn"));  // not what the machine is set to
  ReadOwnFont(context);
  return context;
}

Fonts::Fonts() : context_(MakeContext) {}

const Fonts::Family& Fonts::Find(const std::string& name) {
  if (auto found = families_.find(name); found != families_.end()) return found->second;

  const std::string& wanted = name.empty() ? kOwn : name;
  if (!pango_font_map_get_family(pango_context_get_font_map(context()), wanted.c_str())) {
    The<Log>().Warning("There is no font \"" + wanted + "\" here; texts use another in its place");
  }
  // Stored under the name that was asked for, even if the font is missing, so the warning comes
  // once for each name.
  return families_.emplace(name, Measure(context(), wanted + "," + kOthers)).first->second;
}

void Fonts::ReportMissing(char32_t character) {
  // Only the first missing character of a script is reported; a text full of them would otherwise
  // flood the log.
  if (!missing_scripts_.insert(g_unichar_get_script(character)).second) return;
  char code[16];
  // At least four digits, as is usual for code points: 0x41 becomes "U+0041".
  std::snprintf(code, sizeof code, "U+%04X", static_cast<unsigned>(character));
  The<Log>().Warning(std::string("No font here has the character ") + code + " or others of its script");
}

}  // namespace engine
