namespace Vantorix.Protocol;

/// <summary>How often one player may speak in one talk. Games keep to it, and the server holds it against those that do not.</summary>
public sealed class ChatPace
{
    static readonly (int Lines, double Seconds)[] Limits = [(1, 5), (6, 60), (21, 600)];

    readonly List<double> said = [];

    /// <summary>Whole seconds until the next line may come; 0 for now.</summary>
    public int Wait(double now) => Math.Max(0, Limits.Max(limit => said.Count < limit.Lines ? 0 : (int)Math.Ceiling(said[^limit.Lines] + limit.Seconds - now)));

    public void Speak(double now)
    {
        said.Add(now);
        if (said.Count > Limits[^1].Lines)
            said.RemoveAt(0);
    }

    public bool IsForgotten(double now) => said.Count == 0 || now - said[^1] > Limits[^1].Seconds;
}
