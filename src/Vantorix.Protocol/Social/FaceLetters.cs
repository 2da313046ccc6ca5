namespace Vantorix.Protocol;

/// <summary>Faces in a talk travel as letters of four signs at most, so that an older game shows those. Games have a picture for each.</summary>
public static class FaceLetters
{
    public static readonly string[] All = [":D", "8)", ":o", ":'(", ">:(", ":)", ";)", ":P", "<3", "*_*", "\\o/", "o7", ":/", ":(", "x_x", "zzz"];

    /// <summary>False for words.</summary>
    public static bool IsFace(string? said) => All.Contains(said?.Trim());
}
