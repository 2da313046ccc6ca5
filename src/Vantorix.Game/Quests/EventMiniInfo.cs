namespace Vantorix.Game;

/// <summary>A mini event as the event service announces it; times in milliseconds since 1970.</summary>
public partial class EventMiniInfo
{
    public int id;
    public long beginTime, endTime;

    /// <summary>A <see cref="MiniEvent"/>.</summary>
    public int type;

    public bool enable;
}
