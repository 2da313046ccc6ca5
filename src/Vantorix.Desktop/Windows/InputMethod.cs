using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Whatever helps to write Chinese, Japanese or Korean on Windows takes all letters for itself. It rests while no text is
/// written: the keys of ship, bomb and shield would do nothing else.
/// </summary>
static unsafe partial class InputMethod
{
    const uint Usual = 0x10;

    [LibraryImport("imm32")]
    private static partial int ImmAssociateContextEx(nint window, nint context, uint flags);

    static bool isResting;

    public static void Rest(bool rests)
    {
        if (rests == isResting || !OperatingSystem.IsWindows())
            return;
        isResting = rests;
        _ = ImmAssociateContextEx((nint)Raylib.GetWindowHandle(), 0, rests ? 0 : Usual);
    }
}
