namespace Vantorix.Protocol;

/// <summary>A face or a phrase that a player has just said at his seat.</summary>
/// <param name="n">Counts up, so that the same one can be said again.</param>
/// <param name="code">The faces come first, then the phrases.</param>
public sealed record MatchTalk(int n, int code)
{
    /// <summary>Under this name it stands at a seat.</summary>
    public const string Key = "say";

    public const int Faces = 5, Phrases = 3, Laugh = 1, Cool = 2, Wow = 3, Cry = 4, Angry = 5, GoodLuck = 6, MyBad = 7, WellPlayed = 8;

    /// <summary>Milliseconds from one to the next.</summary>
    public const int Pause = 6000;

    public bool IsSound() => n > 0 && code is > 0 and <= Faces + Phrases;
}
