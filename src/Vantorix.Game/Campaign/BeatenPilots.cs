namespace Vantorix.Game;

/// <summary>
/// The percentage of players who have not passed a level, or who have fewer match points. That of a level is requested when it starts and shown after
/// its first win.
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

    /// <summary>Returns the text for a level, or null if the server has not answered.</summary>
    public string? Words(int level) => known.Level == level && known.Share > 0 ? WordsOf(known.Share) : null;

    static string WordsOf(int share) => Say("battle_pilots_beaten", share);
}

public partial class GameRequests
{
    public static BeatenPilots mBeatenPilots => Sender<BeatenPilots>();
}
