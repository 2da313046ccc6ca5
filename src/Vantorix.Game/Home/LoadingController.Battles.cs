namespace Vantorix.Game;

// Which battle a loading scene opens.
public partial class LoadingController
{
    public bool endless, boss, isBossRush, miniBoss, multi, fourPlayer, tournament, isEvent, isArena, isClan, fourPlayerTeam, isPvPClan,
        clanTour, survival, survivalSquad, isHell, isDailyChallenge, isTerra, isBiotox, isHydron, isVoid, isHellion, isUniverseX, isGuardian;

    /// <summary>The first flag that is set decides.</summary>
    (string Scene, bool IsPvP) ChosenBattle()
    {
        (bool Flag, string Scene, bool IsPvP)[] battles =
        [
            (endless, "EndLess", false), (boss, "BossCampaign", false), (isBossRush, "BossRush", false), (miniBoss, "MiniBossMode", false),
            (multi, "MultiPlayerGame", true), (fourPlayer, "4PlayerGame", true), (tournament, "GameTournament", false),
            (isEvent, "LevelEvent", false), (isArena, "ArenaHome", true), (isClan, "ClanHome", false), (fourPlayerTeam, "4PlayerTeamGame", true),
            (isPvPClan, "ClanMultiPlayerGame", true), (clanTour, "MultiClanTour", true), (survival, "SurvivalGame", false),
            (survivalSquad, "SurvivalSquadGame", false), (isHell, "LevelHell", false), (isDailyChallenge, "LevelDailyChalenge", false),
            (isTerra, "Terra", false), (isBiotox, "Biotox", false), (isHydron, "Hydron", false), (isVoid, "Void", false),
            (isHellion, "Hellion", false), (isUniverseX, "UniverseX", false), (isGuardian, "Guardian", false), (true, "Level", false),
        ];
        (_, string scene, bool isPvP) = Array.Find(battles, static b => b.Flag);
        return (scene, isPvP);
    }
}
