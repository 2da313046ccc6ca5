namespace Vantorix.Game;

/// <summary>How many of a hundred pilots have not come past a level: asked as it begins, told when it is won for the first time.</summary>
public sealed class BeatenPilots : RequestBehaviour<ReadBeatenRequest, ReadBeatenResponse>
{
    (int Level, int Share) known;

    public void Read(int level) => Ask(new() { level = level }, reply => known = (level, reply is { status: ReplyStatus.Ok } ? reply.beaten : 0));

    /// <summary>None as long as no server has said it.</summary>
    public string? Words(int level) => known.Level == level && known.Share > 0 ? Say("battle_pilots_beaten", known.Share) : null;
}

public partial class QuesselRequestBehaviour
{
    public static BeatenPilots mBeatenPilots => Sender<BeatenPilots>();
}
