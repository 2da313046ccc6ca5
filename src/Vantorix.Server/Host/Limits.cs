namespace Vantorix.Server;

/// <summary>
/// Limits how much of the server each player and each network address may use. A game sends a few requests a minute,
/// and bursts when a screen opens. Player ids are free to create, so only the limits per address stop an attacker.
/// </summary>
public sealed class Limits(int burst = 200, double perSecond = 20)
{
    /// <summary>In bytes: ten times the size of a save file after a long life of play.</summary>
    public const int MaxMessageBytes = 1 << 20;

    /// <summary>Limits per network address. A household has several players, a school dozens.</summary>
    const int PlayersPerAddress = 5;
    const int MaxOpenRequests = 200;
    const int MaxConnections = 500;

    /// <summary>Bytes of a request body that cost as much as another request.</summary>
    const double BytesPerExtraRequest = 32 << 10;

    /// <summary>
    /// Milliseconds. Shorter work is free. Time beyond the longer limit is not charged, because the machine was busy
    /// with something else.
    /// </summary>
    const double FreeMilliseconds = 2;
    const double MaxChargedMilliseconds = 50;

    readonly RateLimit players = new(burst, perSecond);
    readonly RateLimit addresses = new(PlayersPerAddress * burst, PlayersPerAddress * perSecond);
    readonly RateLimit messages = new(1.5 * burst, 3 * perSecond);

    /// <summary>
    /// Milliseconds of processing time, which all players share: one player may use a tenth of it. The burst is
    /// generous, because everything is slow the first time, and a starting game triggers much of it.
    /// </summary>
    readonly RateLimit processingTime = new(10 * burst, 5 * perSecond);

    /// <summary>Players new to the server: some dozens at once, then one more every two minutes.</summary>
    readonly RateLimit newcomers = new(0.3 * burst, perSecond / 2400);

    /// <summary>New accounts, with the same limit. Each takes up a name for good.</summary>
    readonly RateLimit accounts = new(0.3 * burst, perSecond / 2400);

    /// <summary>
    /// Characters by which the save files of one address may grow: some 200 large ones at once, then a dozen or two per
    /// hour.
    /// </summary>
    readonly RateLimit addressGrowth = new(100_000.0 * burst, 25 * perSecond);

    /// <summary>
    /// Characters by which each player's own save file may grow: one large file at once, then some weeks' worth of play
    /// every other day.
    /// </summary>
    readonly RateLimit playerGrowth = new(500.0 * burst, perSecond / 200);

    /// <summary>Characters that a save file gains in weeks of play.</summary>
    const int NormalGrowth = 20_000;

    public ConcurrencyLimit OpenRequests { get; } = new(MaxOpenRequests);
    public ConcurrencyLimit OpenConnections { get; } = new(MaxConnections);

    public bool AllowAddress(Origin from) => from.IsThisMachine || addresses.Allow(from.Name);

    /// <summary>
    /// Checked before the sender is authenticated. The limit applies to address and id together, so that a forged id
    /// does not use up the real player's allowance.
    /// </summary>
    public bool AllowRequest(Origin from, string id, long length) =>
        players.Allow(Key(from, id), 1 + length / BytesPerExtraRequest) && processingTime.Allow(Key(from, id), 0);

    /// <summary>Part of a message costs little, because a long message arrives in several parts.</summary>
    public bool AllowMessage(string id, bool isWhole) =>
        messages.Allow(id, isWhole ? 1 : 0.05) && processingTime.Allow(id, 0);

    public bool AllowNewcomer(Origin from) => Allow(newcomers, from, 1, sharedCostFactor: 0.02);

    public bool AllowAccount(Origin from) => Allow(accounts, from, 1, sharedCostFactor: 0.02);

    /// <summary>
    /// Returns whether a player's data may grow by that many characters. The disk is shared, but his own allowance
    /// always leaves room for normal play.
    /// </summary>
    public bool AllowGrowth(Origin from, string id, int characters) =>
        characters <= 0
        || (characters <= NormalGrowth && playerGrowth.Allow(id, characters))
        || Allow(addressGrowth, from, characters, sharedCostFactor: 0.2);

    /// <summary>
    /// Charges the sender's address and, if a proxy on this machine forwarded the request, a shared allowance too,
    /// because the address may be missing or forged. Requests over the limit of their own address do not use up the
    /// shared one.
    /// </summary>
    static bool Allow(RateLimit limit, Origin from, double cost, double sharedCostFactor)
    {
        if (!from.IsThisMachine && !limit.Allow(from.Name, cost))
            return false;
        bool isDirect = !from.IsThisMachine && !from.IsFromProxyHeader;
        return isDirect || limit.Allow(Origin.ThisMachine.Name, cost * sharedCostFactor);
    }

    /// <summary>
    /// Charges the sender for processing time, so that a player who keeps others waiting has to wait himself
    /// afterwards.
    /// </summary>
    public void Charge(Origin from, string id, TimeSpan used) => ChargeTime(Key(from, id), used);

    public void ChargeTime(string id, TimeSpan used)
    {
        if (used.TotalMilliseconds > FreeMilliseconds)
            processingTime.Allow(id, Math.Min(used.TotalMilliseconds, MaxChargedMilliseconds));
    }

    static string Key(Origin from, string id) => $"{from.Name} {(id.Length < 100 ? id : "")}";
}
