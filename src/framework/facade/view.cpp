/*
 * Passes a view's wish to watch names, or to stop, to the Controller, which keeps the list; the
 * view stores nothing about it itself.
 */
#include "framework/facade/view.h"

#include "engine/type/type_of.h"
#include "framework/facade/controller.h"

namespace pelm {

void View::RegisterViewMessages(const std::vector<std::string>& names) {
  Controller::Instance().RegisterViewCommand(*this, names);
}

void View::RemoveViewMessages(const std::vector<std::string>& names) {
  Controller::Instance().RemoveViewCommand(*this, names);
}

void View::Describe(engine::TypeOf<View>& type) { type.ForScripts().Base<Base>().Method<&View::OnMessage>(); }

}  // namespace pelm
