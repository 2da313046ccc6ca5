namespace Vantorix.Game;

/// <summary>Over the battle: who leads, how far everybody is, and how much time is left.</summary>
public sealed class MatchPanel : Component
{
    const float Beat = 0.2f;

    public MatchSeatView[] seats = [];
    public Text txtClock = null!, txtOvertake = null!;

    protected override void Start() => InvokeRepeating(nameof(Show), 0, Beat, unscaled: true);

    /// <summary>Where a player is shown; none before he is.</summary>
    public static Vector2? PlaceOf(int seat)
    {
        int at = MatchFlow.Current?.Seats.ToList().FindIndex(shown => shown.Number == seat) ?? -1;
        return GameObject.FindAll<MatchPanel>().FirstOrDefault()?.seats.ElementAtOrDefault(at)?.Transform.Position;
    }

    void Show()
    {
        if (MatchFlow.Current is not { } match)
            return;
        for (int i = 0; i < seats.Length; i++)
        {
            seats[i].GameObject.SetActive(i < match.Seats.Count);
            if (i < match.Seats.Count)
                seats[i].Show(match.Seats[i], $"{match.Seats[i].Run.wave} {new string('♥', match.Seats[i].Run.lives)}");
        }
        bool isFlight = match.State.phase == MatchPhase.Flying && match.Outcome == null;
        txtClock.Value = isFlight ? TimeSpan.FromSeconds(match.Left).ToString("m\\:ss", System.Globalization.CultureInfo.InvariantCulture) : "";
        txtOvertake.Value = isFlight && match.TimeToOvertake is { } left ? Say("match_overtake", Math.Ceiling(left)) : "";
    }
}
