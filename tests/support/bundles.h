#pragma once

#include <map>
#include <string>

#include "assets/pack/package_builder.h"

namespace tests {

/// Paths and contents. The first part of a path is the bundle: "ui_shop/UI_Shop_Panel.template.json".
using BundleFiles = std::map<std::string, std::string>;

/// Makes a package with these files in its asset bundles, and lets the client run from it.
void PackBundles(const BundleFiles& files, pelm::PackageForm form = pelm::PackageForm::AsConfigured);

/// And loads what the client loads before its scripts start.
void StartBundles(const BundleFiles& files);

/// The same with the sample's package, which the build has made. Tests only read it.
void UseSample();
void StartSample();

}  // namespace tests
