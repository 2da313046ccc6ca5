namespace Vantorix.Server;

/// <summary>Limits how often players can write to others, follow them, or cause notices to them.</summary>
sealed class ContactLimits
{
    readonly ChatRateLimit messageLimit = new();

    readonly RateLimit strangerLimit = new(burst: 30, perSecond: 0.1);

    /// <summary>
    /// Returns whether a player may send a message to this channel or player now, and counts it if so. Each kind of
    /// notice about a player counts as a channel of its own.
    /// </summary>
    public bool AllowMessage(string id, string channel) => messageLimit.Allow(id, channel);

    /// <summary>
    /// Returns whether a player may bother another stranger, and counts it if so. He does so by writing to players who
    /// do not follow him, and by following new ones.
    /// </summary>
    public bool AllowStranger(string id) => strangerLimit.Allow(id);
}
