namespace Vantorix.Server;

/// <summary>
/// Limits how much of the server each player and each network address may use. A game sends a few requests a minute,
/// and many at once when a screen opens. Player ids are free to create, so only the limits per address stop an
/// attacker.
/// </summary>
/// <param name="burst">Requests that a player can send at once. All other bursts are proportional to it.</param>
/// <param name="perSecond">
/// Requests that he can send per second in the long run. All other rates are proportional to it.
/// </param>
public sealed class Limits(int burst = Limits.DefaultBurst, double perSecond = Limits.DefaultPerSecond)
{
    public const int DefaultBurst = 200;
    public const double DefaultPerSecond = 20;

    /// <summary>Ten times the size of a save file after years of play.</summary>
    public const int MaxMessageBytes = 1 << 20;

    /// <summary>
    /// A network address can send as many requests as this number of players who are busy all the time. That is enough
    /// for the dozens of players in a school.
    /// </summary>
    const int PlayersPerAddress = 5;

    /// <summary>Per network address.</summary>
    const int MaxOpenRequests = 200;

    /// <summary>Per network address.</summary>
    const int MaxConnections = 500;

    /// <summary>Every 32 KB of a request count as one more request.</summary>
    const double BytesPerExtraRequest = 32 << 10;

    /// <summary>Shorter work is not charged.</summary>
    const double FreeMilliseconds = 2;

    /// <summary>Longer work is not charged in full, because the machine was busy with something else.</summary>
    const double MaxChargedMilliseconds = 50;

    readonly RateLimit playerRequests = new(burst, perSecond);
    readonly RateLimit addressRequests = new(PlayersPerAddress * burst, PlayersPerAddress * perSecond);
    readonly RateLimit messages = CreateLimit(burst, perSecond, defaultBurst: 300, defaultPerSecond: 60);

    /// <summary>
    /// Milliseconds of processing time: each player may use a tenth of all time. The burst is generous, because a game
    /// needs much when it starts, and everything is slow the first time.
    /// </summary>
    readonly RateLimit processingTime = CreateLimit(burst, perSecond, defaultBurst: 2000, defaultPerSecond: 100);

    /// <summary>Players new to the server: 60 at once, then one more every two minutes.</summary>
    readonly RateLimit newPlayers = CreateLimit(burst, perSecond, defaultBurst: 60, defaultPerSecond: 1 / 120.0);

    /// <summary>New accounts. They are limited like newcomers, because each takes up a name for good.</summary>
    readonly RateLimit newAccounts = CreateLimit(burst, perSecond, defaultBurst: 60, defaultPerSecond: 1 / 120.0);

    /// <summary>
    /// Characters by which the save files of one address may grow. A large file has about 100,000, so this is enough
    /// for 200 large files at once, and then for 18 per hour.
    /// </summary>
    readonly RateLimit addressGrowth = CreateLimit(burst, perSecond, defaultBurst: 20_000_000, defaultPerSecond: 500);

    /// <summary>
    /// Characters by which each player's own save file may grow: one large file at once, and then
    /// <see cref="NormalGrowth"/> every other day.
    /// </summary>
    readonly RateLimit playerGrowth = CreateLimit(burst, perSecond, defaultBurst: 100_000, defaultPerSecond: 0.1);

    /// <summary>Characters that a save file gains in weeks of play.</summary>
    const int NormalGrowth = 20_000;

    /// <summary>Creates a limit in proportion to the two limits for requests.</summary>
    /// <param name="defaultBurst">Its burst if <see cref="DefaultBurst"/> requests are allowed at once.</param>
    /// <param name="defaultPerSecond">
    /// Its rate if <see cref="DefaultPerSecond"/> requests are allowed per second.
    /// </param>
    static RateLimit CreateLimit(int burst, double perSecond, double defaultBurst, double defaultPerSecond) =>
        new(defaultBurst * burst / DefaultBurst, defaultPerSecond * perSecond / DefaultPerSecond);

    public ConcurrencyLimit OpenRequests { get; } = new(MaxOpenRequests);
    public ConcurrencyLimit OpenConnections { get; } = new(MaxConnections);

    public bool AllowAddress(Origin origin) => origin.IsThisMachine || addressRequests.Allow(origin.Name);

    /// <summary>
    /// Checked before the sender is authenticated. The limit applies to address and id together, so that a forged id
    /// does not use up the real player's allowance.
    /// </summary>
    public bool AllowRequest(Origin origin, string id, long length) =>
        playerRequests.Allow(GetKey(origin, id), 1 + length / BytesPerExtraRequest)
        && HasProcessingTimeLeft(GetKey(origin, id));

    /// <param name="isWhole">False for a part of a long message. Parts cost little, because there are many.</param>
    public bool AllowMessage(string id, bool isWhole) =>
        messages.Allow(id, isWhole ? 1 : 0.05) && HasProcessingTimeLeft(id);

    /// <summary>Charges nothing yet, because the time is only known afterwards.</summary>
    bool HasProcessingTimeLeft(string id) => processingTime.Allow(id, cost: 0);

    public bool AllowNewcomer(Origin origin) => Allow(newPlayers, origin, 1, sharedCostFactor: 0.02);

    public bool AllowAccount(Origin origin) => Allow(newAccounts, origin, 1, sharedCostFactor: 0.02);

    /// <summary>
    /// Returns whether a player's data may grow by that many characters. The disk is shared, but his own allowance
    /// always leaves room for normal play.
    /// </summary>
    public bool AllowGrowth(Origin origin, string id, int characters) =>
        characters <= 0
        || (characters <= NormalGrowth && playerGrowth.Allow(id, characters))
        || Allow(addressGrowth, origin, characters, sharedCostFactor: 0.2);

    /// <summary>
    /// Charges the sender's address and, if a proxy on this machine forwarded the request, a shared allowance too,
    /// because the address may be missing or forged. Requests over the limit of their own address do not use up the
    /// shared one.
    /// </summary>
    static bool Allow(RateLimit limit, Origin origin, double cost, double sharedCostFactor)
    {
        if (!origin.IsThisMachine && !limit.Allow(origin.Name, cost))
            return false;
        bool isDirect = !origin.IsThisMachine && !origin.IsFromProxyHeader;
        return isDirect || limit.Allow(Origin.ThisMachine.Name, cost * sharedCostFactor);
    }

    /// <summary>
    /// Charges the sender for processing time, so that a player who keeps others waiting has to wait himself
    /// afterwards.
    /// </summary>
    public void Charge(Origin origin, string id, TimeSpan duration) => ChargeTime(GetKey(origin, id), duration);

    public void ChargeTime(string id, TimeSpan duration)
    {
        if (duration.TotalMilliseconds > FreeMilliseconds)
            processingTime.Allow(id, Math.Min(duration.TotalMilliseconds, MaxChargedMilliseconds));
    }

    /// <summary>No valid id is that long. Long ones share a key, so that they do not fill the memory.</summary>
    static string GetKey(Origin origin, string id) => $"{origin.Name} {(id.Length < 100 ? id : "")}";
}
