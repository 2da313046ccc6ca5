namespace Vantorix.Protocol;

/// <summary>An emote or phrase that a player has just sent during a match.</summary>
/// <param name="n">Counts up, so that the same one can be sent again.</param>
/// <param name="code">Number of the emote or phrase; emotes come first.</param>
public sealed record MatchTalk(int n, int code)
{
    /// <summary>Key of the emote among the player's values.</summary>
    public const string Key = "say";

    public const int Faces = 5;
    public const int Phrases = 3;
    public const int Laugh = 1;
    public const int Cool = 2;
    public const int Wow = 3;
    public const int Cry = 4;
    public const int Angry = 5;
    public const int GoodLuck = 6;
    public const int MyBad = 7;
    public const int WellPlayed = 8;

    /// <summary>Shortest time between two of them, in milliseconds.</summary>
    public const int Pause = 6000;

    public bool IsSound() => n > 0 && code is > 0 and <= Faces + Phrases;
}
