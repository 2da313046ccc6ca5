using System.Globalization;

namespace Vantorix.Game;

/// <summary>The version of this release: major.minor, with one digit after the point.</summary>
public static class AppVersion
{
    public const string Text = "1.0";

    /// <summary>The version as a whole number, which servers compare: 350 for "3.5".</summary>
    public static int Number
    {
        get
        {
            // A version such as 3.10 would count as older than 3.5.
            if (Text.Split('.') is not [_, { Length: 1 }])
                throw new FormatException($"The version {Text} must have one digit after the point.");
            return (int)MathF.Round(float.Parse(Text, CultureInfo.InvariantCulture) * 100);
        }
    }
}
