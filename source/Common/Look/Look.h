#pragma once
class ComponentTypes;
class Scope;

// The components behind the templates of assets/kit: colours and small motions.
void AddLookComponents(ComponentTypes& types);

// Lets layouts run in the direction of the language, now and whenever it changes.
void MirrorWithLanguage(Scope& project);
