namespace Vantorix.Game;

/// <summary>The controls for the bot.</summary>
public sealed class BotTools
{
    /// <summary>Whether the bot plays every battle from the start.</summary>
    public bool ShouldStart;
    public bool ShouldStayClose;
    public bool CanEvade = true;

    /// <summary>Whether the bot goes to parts of the field that nothing is about to touch.</summary>
    public bool ShouldUseSafeZones;

    internal DevRow[] CreateRows() =>
        [
            DevRow.CreateSwitch("Bot plays", static () => PlayerBot.Instance is { Enabled: true }, SetEnabled),
            DevRow.CreateSwitch("On in every battle", () => ShouldStart, on => ShouldStart = on),
            DevRow.CreateSwitch("Stay near enemies", () => ShouldStayClose, SetStayingClose),
            DevRow.CreateSwitch("Evade bullets", () => CanEvade, SetEvading),
            DevRow.CreateSwitch("Use safe zones", () => ShouldUseSafeZones, SetSafeZones),
        ];

    public void SetEnabled(bool on)
    {
        PlayerBot bot = PlayerBot.SetEnabled(false);
        bot.ShouldStayClose = ShouldStayClose;
        bot.CanEvade = CanEvade;
        bot.ShouldUseSafeZones = ShouldUseSafeZones;
        bot.Enabled = on;
    }

    /// <summary>Restarts a running bot, because it creates its zones when it is enabled.</summary>
    public void SetSafeZones(bool on)
    {
        ShouldUseSafeZones = on;
        if (PlayerBot.Instance is { Enabled: true })
            SetEnabled(true);
    }

    public void SetStayingClose(bool on)
    {
        ShouldStayClose = on;
        if (PlayerBot.Instance is { } bot)
            bot.ShouldStayClose = on;
    }

    public void SetEvading(bool on)
    {
        CanEvade = on;
        if (PlayerBot.Instance is { } bot)
            bot.CanEvade = on;
    }
}
