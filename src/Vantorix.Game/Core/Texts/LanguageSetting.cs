namespace Vantorix.Game;

/// <summary>Languages of the game. The save file stores the number; the name is also that of the text file.</summary>
public enum LanguageSetting
{
    English = 0,
    Indonesian = 1,
    Portuguese = 2,
    Japanese = 3,
    Chinese = 4,
    Spanish = 5,
    Russian = 6,
    Korean = 7,
    Italian = 8,
    German = 9,
    French = 10,
    Vietnamese = 11,
    Thai = 12,
    Turkish = 13,
    Arabic = 14,
}
