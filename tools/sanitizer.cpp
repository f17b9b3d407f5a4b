// Only for builds with sanitizers. The drivers that draw leave some memory behind at the end, which isn't ours.
extern "C" {
// They stay loaded, or the report could not tell whose memory it is.
int dlclose(void*) { return 0; }
const char* __lsan_default_suppressions() { return "leak:_dri.so\nleak:libgallium\nleak:libLLVM\nleak:libEGL\nleak:libGL\n"; }
}
