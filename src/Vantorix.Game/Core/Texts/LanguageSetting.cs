namespace Vantorix.Game;

/// <summary>The languages. The number is stored, the name is that of the file with the texts.</summary>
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
