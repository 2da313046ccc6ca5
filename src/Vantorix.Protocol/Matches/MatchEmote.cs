using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>An emote that a player has just sent during a match: a picture or a phrase.</summary>
/// <param name="SequenceNumber">Counts up, so that the same emote can be sent again.</param>
/// <param name="EmoteNumber">One of the numbers below.</param>
public sealed record MatchEmote(
    [property: JsonPropertyName("n")] int SequenceNumber,
    [property: JsonPropertyName("code")] int EmoteNumber
)
{
    /// <summary>Key of the emote among the player's values.</summary>
    public const string Key = "say";

    // Pictures.
    public const int Laugh = 1;
    public const int Cool = 2;
    public const int Wow = 3;
    public const int Cry = 4;
    public const int Angry = 5;
    public const int PictureCount = 5;

    // Phrases.
    public const int GoodLuck = 6;
    public const int MyBad = 7;
    public const int WellPlayed = 8;
    public const int PhraseCount = 3;

    /// <summary>Shortest time between two emotes of a player.</summary>
    public const int MinPauseMilliseconds = 6000;

    public bool IsValid() => SequenceNumber > 0 && EmoteNumber is > 0 and <= PictureCount + PhraseCount;
}
