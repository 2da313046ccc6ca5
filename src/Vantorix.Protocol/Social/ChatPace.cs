namespace Vantorix.Protocol;

/// <summary>
/// Limits how often a player can write in one chat. Games follow these limits themselves, and the server enforces them.
/// </summary>
public sealed class ChatPace
{
    static readonly (int Lines, double Seconds)[] Limits = [(1, 5), (6, 60), (21, 600)];

    readonly List<double> said = [];

    /// <summary>Returns the whole seconds until the next message is allowed; 0 for now.</summary>
    public int Wait(double now) =>
        Math.Max(
            0,
            Limits.Max(limit =>
                said.Count < limit.Lines ? 0 : (int)Math.Ceiling(said[^limit.Lines] + limit.Seconds - now)
            )
        );

    public void Speak(double now)
    {
        said.Add(now);
        if (said.Count > Limits[^1].Lines)
            said.RemoveAt(0);
    }

    public bool IsForgotten(double now) => said.Count == 0 || now - said[^1] > Limits[^1].Seconds;
}
