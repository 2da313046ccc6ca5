namespace Vantorix.Game;

public static partial class GameStart
{
    /// <summary>Lets each feature register what it needs, such as templates and scenes built by code.</summary>
    static readonly Action[] Registrations =
    [
        StaticFieldReset.Register,
        static () => Button.GetCurrencies = ButtonCurrencies.Get,
        AlreadyRunning.Register,
        RegisterNames,
        RegisterDataChecks,
        BulletTemplates.Register,
        ShipBulletTemplates.Register,
        BlastTemplates.Register,
        ShipMine.Register,
        Ship14Looks.Register,
        EvolveDroneLooks.Register,
        EvolveWeaponLooks.Register,
        ExtraGunLooks.Register,
        DroneLooks.Register,
        SupportGunLooks.Register,
        ImpactTemplates.Register,
        PiercingLaser.Register,
        PointDefence.Register,
        IceColumn.Register,
        FlameColumn.Register,
        OrbitalShields.Register,
        ShipLooks.Register,
        PlayerShipTemplate.Register,
        SoundCheck.Register,
        TextCheck.Register,
        BattleScenes.Register,
        PickupTemplates.Register,
        ShipTest.Register,
        DebugSetup.Register,
        TestField.Register,
        EnemyEffects.Register,
        HazardTemplates.Register,
        BossCatalog.Register,
        RockTemplates.Register,
        PatternGallery.Register,
        PictureGallery.Register,
        EffectGallery.Register,
        EnemyGallery.Register,
        BossGallery.Register,
        BossTest.Register,
        EnemyAttackGallery.Register,
        EffectToolGallery.Register,
        VariantGallery.Register,
        RewardIconGallery.Register,
        RichHangar.Register,
        PlayerDataTool.Register,
        ExpertRoom.Register,
        RogueliteRoom.Register,
        RichRoguelite.Register,
        BalanceTest.Register,
        QuestsRoom.Register,
        EventTestScenes.Register,
        ClanTestScenes.Register,
        VersusTestScenes.Register,
        MatchHubTestScenes.Register,
        SurvivalTestScenes.Register,
        EventUpdater.Register,
        PendingHomeActions.Register,
        SceneHistory.Register,
        HomeScreen.RegisterDayChanges,
        HomeEntries.Register,
        GiftBoxes.Register,
        RunningMission.Register,
        EventLevels.Register,
        ChallengeLevels.Register,
        TypicalPlayers.Register,
        SideMode.Register,
        LoadingScenes.Register,
        static () => Scenes.Register("ControlGallery", ControlGallery.BuildScene),
    ];

    static bool isRegistered;

    /// <summary>Runs once per process, before the first scene.</summary>
    public static void RegisterAll()
    {
        if (isRegistered)
            return;
        isRegistered = true;
        foreach (Action register in Registrations)
            register();
    }
}
