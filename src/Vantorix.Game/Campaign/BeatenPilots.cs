namespace Vantorix.Game;

/// <summary>
/// How many of a hundred pilots have not come past a level: asked as it begins, told when it is won for the first time. And how many have fewer
/// match points than who has just won a match.
/// </summary>
public sealed class BeatenPilots : RequestBehaviour<ReadBeatenRequest, ReadBeatenResponse>
{
    (int Level, int Share) known;

    public void Read(int level) => Ask(new() { level = level }, reply => known = (level, reply is { status: ReplyStatus.Ok } ? reply.beaten : 0));

    public void ReadMatches(int points, Action<string> tell) => Ask(new() { points = points }, reply =>
    {
        if (reply is { status: ReplyStatus.Ok, beaten: > 0 and var share })
            tell(WordsOf(share));
    });

    /// <summary>None as long as no server has said it.</summary>
    public string? Words(int level) => known.Level == level && known.Share > 0 ? WordsOf(known.Share) : null;

    static string WordsOf(int share) => Say("battle_pilots_beaten", share);
}

public partial class GameRequests
{
    public static BeatenPilots mBeatenPilots => Sender<BeatenPilots>();
}
