namespace Vantorix.Server;

/// <summary>
/// How much of the server one player may have, and one place. A game asks a few times a minute, and in bursts when a screen
/// opens. Names cost nothing, so that places are what holds a stranger.
/// </summary>
public sealed class Limits(int burst = 200, double perSecond = 20)
{
    /// <summary>Ten times what a long life of play saves.</summary>
    public const int LongestMessage = 1 << 20;

    /// <summary>A house has several players, a school dozens.</summary>
    const int PlayersOfPlace = 5, MostOpen = 200, MostConnected = 500;

    /// <summary>So many letters cost as much as another request.</summary>
    const double Letters = 32 << 10;

    /// <summary>Up to the first it was the request, beyond the second the machine was busy with something else.</summary>
    const double Usual = 2, Longest = 50;

    readonly Pace players = new(burst, perSecond), places = new(PlayersOfPlace * burst, PlayersOfPlace * perSecond), talkers = new(1.5 * burst, 3 * perSecond);

    /// <summary>
    /// Milliseconds of the time that all share: a tenth of it for one alone. At once there is more, for whatever a server does for
    /// the first time takes long, and a game asks for much of that when it starts.
    /// </summary>
    readonly Pace time = new(10 * burst, 5 * perSecond);

    /// <summary>Players whom the server has never seen: some dozens at once, and every two minutes one more.</summary>
    readonly Pace newcomers = new(0.3 * burst, perSecond / 2400);

    /// <summary>As many accounts: each takes a name for good.</summary>
    readonly Pace accounts = new(0.3 * burst, perSecond / 2400);

    /// <summary>Letters by which saves grow: some dozen whole lives from one place at once, and some dozen an hour.</summary>
    readonly Pace growth = new(100_000.0 * burst, 25 * perSecond);

    /// <summary>Letters that each player has for himself: a whole long life, and then what weeks of play add, every other day.</summary>
    readonly Pace lives = new(500.0 * burst, perSecond / 200);

    /// <summary>By so much a player's save grows in weeks.</summary>
    const int Little = 20_000;

    public Crowd Open { get; } = new(MostOpen);
    public Crowd Connected { get; } = new(MostConnected);

    public bool AllowPlace(Origin from) => from.IsHere || places.Allow(from.Name);

    /// <summary>Nothing is proven yet: whoever names another's id at another place uses up only his own measure.</summary>
    public bool AllowRequest(Origin from, string id, long length) =>
        players.Allow(Key(from, id), 1 + length / Letters) && time.Allow(Key(from, id), 0);

    /// <summary>A long message comes in several pieces.</summary>
    public bool AllowMessage(string id, bool isWhole) => talkers.Allow(id, isWhole ? 1 : 0.05) && time.Allow(id, 0);

    public bool AllowNewcomer(Origin from) => Allow(newcomers, from, 1, shareOfHere: 0.02);

    public bool AllowAccount(Origin from) => Allow(accounts, from, 1, shareOfHere: 0.02);

    /// <summary>The disk is everybody's. What somebody plays on always has room.</summary>
    public bool AllowGrowth(Origin from, string id, int letters) =>
        letters <= 0 || (letters <= Little && lives.Allow(id, letters)) || Allow(growth, from, letters, shareOfHere: 0.2);

    /// <summary>
    /// Behind this machine there may be a whole world that its forwarder does not tell apart, or somebody who names a new place each time.
    /// What a place has spent itself costs the others there nothing.
    /// </summary>
    static bool Allow(Pace pace, Origin from, double cost, double shareOfHere) =>
        (from.IsHere || pace.Allow(from.Name, cost)) && (from is { IsHere: false, IsClaimed: false } || pace.Allow(Origin.Here.Name, cost * shareOfHere));

    /// <summary>Who keeps everybody waiting waits himself afterwards.</summary>
    public void Charge(Origin from, string id, TimeSpan used) => ChargeTalker(Key(from, id), used);

    public void ChargeTalker(string id, TimeSpan used)
    {
        if (used.TotalMilliseconds > Usual)
            time.Allow(id, Math.Min(used.TotalMilliseconds, Longest));
    }

    static string Key(Origin from, string id) => $"{from.Name} {(id.Length < 100 ? id : "")}";
}
