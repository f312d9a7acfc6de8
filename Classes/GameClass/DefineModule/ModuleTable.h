#pragma once

class BaseManagerFactory;

// Which feature modules there are. A new module is one line in the body of its kind.
void addControls(BaseManagerFactory& registry);
void addDataModules(BaseManagerFactory& registry);
void addNetModules(BaseManagerFactory& registry);
