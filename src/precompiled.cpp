// Holds the precompiled headers that all other folders reuse.
