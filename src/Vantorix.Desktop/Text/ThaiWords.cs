using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>Where Thai words begin, by the system's own dictionary if it has one.</summary>
static partial class ThaiWords
{
    [LibraryImport("libthai.so.0")]
    private static unsafe partial int th_wbrk(uint* text, int* positions, nuint most);

    static string? last;
    static readonly HashSet<int> Starts = [];

    public static void Use()
    {
        if (NativeLibrary.TryLoad("libthai.so.0", out _))
            LineBreaks.IsThaiWordStart = IsStart;
    }

    static unsafe bool IsStart(string text, int at)
    {
        if (!ReferenceEquals(last, text))
        {
            last = text;
            Starts.Clear();
            uint[] wide = new uint[text.Length + 1];
            for (int i = 0; i < text.Length; i++)
                wide[i] = text[i];
            int[] found = new int[text.Length + 1];
            fixed (uint* source = wide)
            fixed (int* positions = found)
            {
                int count = th_wbrk(source, positions, (nuint)found.Length);
                for (int i = 0; i < count; i++)
                    Starts.Add(found[i]);
            }
        }
        return Starts.Contains(at);
    }
}
