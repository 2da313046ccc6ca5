namespace Vantorix.Game;

/// <summary>What kind of battle the current one is, and what state it is in.</summary>
public static class CurrentBattle
{
    /// <summary>The number of the level; 0 in a trial of a ship, skin or drone.</summary>
    public static int Level = 1;

    /// <summary>The difficulty of a separate boss battle.</summary>
    public static int BossDifficulty = Difficulties.Normal;

    /// <summary>The difficulty of a campaign level. Other modes set it to <see cref="Difficulties.Normal"/>.</summary>
    public static int CampaignDifficulty = Difficulties.Normal;

    /// <summary>The number of steps from normal to the campaign's difficulty. Enemies get stronger with each.</summary>
    public static int StepsAboveNormal => CampaignDifficulty - Difficulties.Normal;

    public static bool IsSuperLeagueMatch;
    public static bool IsPaused;
    public static bool IsShieldOrBombActive;
    public static ReportedMatchKind ReportedMatchKind;

    public static float HalfCameraHeight = 6.4f;
    public static int MiniBossStage = 1;
    public static bool IsPausedByAdvert;

    /// <summary>The positions of enemies that change places in a ring, by their slot in it.</summary>
    public static readonly Dictionary<int, Vector2> RingSlotPositions = [];
}
