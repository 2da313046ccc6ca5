namespace Vantorix.Game;

public partial class GameManager
{
    /// <summary>The first flag that is set gives the mode.</summary>
    static readonly (Func<GameManager, bool> Holds, GamePlayMode Mode)[] ModeRule =
    [
        (_ => MGDebugHotkey.waitingBossLoad && MGDebugHotkey.instance.IsAlive(), GamePlayMode.Event),
        (m => m.survival, GamePlayMode.Survival),
        (m => m.fourPvP || m.multiPlayer, GamePlayMode.PVP),
        (m => m.bossCampaign, GamePlayMode.BossCampaign),
        (m => m.miniBossMode, GamePlayMode.MiniBoss),
        (m => m.bossRush, GamePlayMode.BossRush),
        (m => m.isEvent, GamePlayMode.Event),
        (m => m.isTournament, GamePlayMode.Tournament),
        (m => m.isBossWorld, GamePlayMode.BossWorld),
        (m => m.isClanBoss, GamePlayMode.ClanBoss),
        (m => m.isHellMode, GamePlayMode.HellMode),
        (m => m.isTerra, GamePlayMode.Terra),
        (m => m.isBiotox, GamePlayMode.Biotox),
        (m => m.isVoid, GamePlayMode.Void),
        (m => m.isHydron, GamePlayMode.Hydron),
        (m => m.isHellion, GamePlayMode.Hellion),
        (m => m.isDailyChallenge, GamePlayMode.DailyChallenge),
        (m => m.isUniverseX, GamePlayMode.UniverseX),
        (m => m.isGuardian, GamePlayMode.Guardian),
        (m => m.endless, GamePlayMode.Endless),
    ];

    public GamePlayMode GetGameMode()
    {
        foreach ((Func<GameManager, bool> holds, GamePlayMode mode) in ModeRule)
        {
            if (holds(this))
                return mode;
        }
        return GamePlayMode.Campaign;
    }
}
