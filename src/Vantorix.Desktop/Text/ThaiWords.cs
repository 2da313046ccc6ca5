using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Finds where Thai words begin, so that lines can be broken there: Thai has no spaces between words. This needs a
/// dictionary, so it works only where the system has one.
/// </summary>
static unsafe partial class ThaiWords
{
    const string LinuxLibrary = "libthai.so.0";
    const string WindowsLibrary = "icu.dll";

    [LibraryImport(LinuxLibrary)]
    private static partial int th_wbrk(uint* text, int* positions, nuint maxCount);

    [LibraryImport(WindowsLibrary)]
    private static partial nint ubrk_open(int type, byte* locale, char* text, int length, int* error);

    [LibraryImport(WindowsLibrary)]
    private static partial int ubrk_next(nint iterator);

    [LibraryImport(WindowsLibrary)]
    private static partial void ubrk_close(nint iterator);

    /// <summary>
    /// The text that was searched last. Line breaking asks about each of its characters, but it is searched only once.
    /// </summary>
    static string? lastText;

    /// <summary>Where the words of that text begin.</summary>
    static readonly HashSet<int> WordStarts = [];

    public static void Register()
    {
        if (NativeLibrary.TryLoad(LinuxLibrary, out _))
            LineBreaks.IsThaiWordStart = static (text, index) => IsWordStart(text, index, FindOnLinux);
        else if (OperatingSystem.IsWindows() && NativeLibrary.TryLoad(WindowsLibrary, out _) && HasDictionary())
            LineBreaks.IsThaiWordStart = static (text, index) => IsWordStart(text, index, FindOnWindows);
    }

    /// <summary>Whether Windows finds the second word of a text that consists of two.</summary>
    static bool HasDictionary()
    {
        const string TwoWords = "ทุกการ";
        const int SecondWordStart = 3;
        HashSet<int> starts = [];
        FindOnWindows(TwoWords, starts);
        return starts.Contains(SecondWordStart);
    }

    static bool IsWordStart(string text, int index, Action<string, HashSet<int>> find)
    {
        if (!ReferenceEquals(lastText, text))
        {
            lastText = text;
            WordStarts.Clear();
            find(text, WordStarts);
        }
        return WordStarts.Contains(index);
    }

    static void FindOnLinux(string text, HashSet<int> starts)
    {
        // The library expects four bytes per character, and a 0 at the end.
        uint[] wide = new uint[text.Length + 1];
        for (int i = 0; i < text.Length; i++)
            wide[i] = text[i];
        int[] found = new int[text.Length + 1];
        fixed (uint* source = wide)
        fixed (int* positions = found)
        {
            int count = th_wbrk(source, positions, (nuint)found.Length);
            for (int i = 0; i < count; i++)
                starts.Add(found[i]);
        }
    }

    static void FindOnWindows(string text, HashSet<int> starts)
    {
        const int WordBreaks = 1;
        int error = 0;
        fixed (byte* locale = "th"u8)
        fixed (char* source = text)
        {
            nint iterator = ubrk_open(WordBreaks, locale, source, text.Length, &error);
            if (iterator == 0)
                return;
            for (int start = ubrk_next(iterator); start > 0; start = ubrk_next(iterator))
                starts.Add(start);
            ubrk_close(iterator);
        }
    }
}
