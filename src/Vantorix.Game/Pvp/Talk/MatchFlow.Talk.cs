using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Faces and phrases.</summary>
public sealed partial class MatchFlow
{
    int said;
    double spokeAt = double.NegativeInfinity;

    /// <summary>Not while the last one has just been said.</summary>
    public bool MaySpeak => link.Room != null && link.Clock.Now - spokeAt >= MatchTalk.Pause;

    public void Speak(int code)
    {
        if (!MaySpeak)
            return;
        spokeAt = link.Clock.Now;
        link.ChangeSelf(MatchTalk.Key, new MatchTalk(++said, code));
    }

    /// <summary>The last thing, however long ago.</summary>
    public MatchTalk? SaidBy(int seat) =>
        link.Players.FirstOrDefault(player => player.number == seat) is { } player && player.values.TryGetValue(MatchTalk.Key, out JsonElement talk) ? talk.Deserialize<MatchTalk>() : null;
}
