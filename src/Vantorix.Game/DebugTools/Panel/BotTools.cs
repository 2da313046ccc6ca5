namespace Vantorix.Game;

/// <summary>The controls for the bot.</summary>
public sealed class BotTools
{
    /// <summary>Whether the bot plays every battle from the start.</summary>
    public bool ShouldStart;
    public bool ShouldStayClose;
    public bool CanEvade = true;

    /// <summary>Whether the bot moves to cells of its sensor grid that nothing touches.</summary>
    public bool ShouldUseSafeZones;

    internal DevControl[] CreateControls() =>
        [
            DevControl.CreateSwitch("Bot plays", static () => PlayerBot.Instance is { Enabled: true }, SetEnabled),
            DevControl.CreateSwitch("On in every battle", () => ShouldStart, on => ShouldStart = on),
            DevControl.CreateSwitch("Stay near enemies", () => ShouldStayClose, SetStayingClose),
            DevControl.CreateSwitch("Evade bullets", () => CanEvade, SetEvading),
            DevControl.CreateSwitch("Use sensors", () => ShouldUseSafeZones, SetSafeZones),
        ];

    public void SetEnabled(bool on)
    {
        PlayerBot bot = PlayerBot.SetEnabled(false);
        bot.ShouldStayClose = ShouldStayClose;
        bot.CanEvade = CanEvade;
        bot.ShouldUseSafeZones = ShouldUseSafeZones;
        bot.Enabled = on;
    }

    /// <summary>Restarts a running bot, because it creates its sensors when it is enabled.</summary>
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
