namespace Vantorix.Game;

public static partial class GameStart
{
    /// <summary>Lets each feature register what it needs, such as templates and scenes built by code.</summary>
    static readonly Action[] Registrations =
    [
        StaticFieldReset.Register,
        // It credits the play time from the moment when it is created.
        static () => _ = QuestManager.Instance,
        RegisterNames,
        static () => Button.GetCurrencies = ButtonCurrencies.Get,
        RegisterDataChecks,
        SoundCheck.Register,
        TextCheck.Register,
        // Templates that are built by code.
        BulletTemplates.Register,
        ShipBulletTemplates.Register,
        BlastTemplates.Register,
        ShipMine.Register,
        Ship14Looks.Register,
        EvolveDroneLooks.Register,
        EvolveWeaponLooks.Register,
        ExtraGunLooks.Register,
        DroneLooks.Register,
        SupportGunTemplates.Register,
        ImpactTemplates.Register,
        PiercingLaser.Register,
        PointDefence.Register,
        IceColumn.Register,
        FlameColumn.Register,
        OrbitalShields.Register,
        ShipLooks.Register,
        PlayerShipTemplate.Register,
        PickupTemplates.Register,
        EnemyEffects.Register,
        HazardTemplates.Register,
        BossCatalog.Register,
        RockTemplates.Register,
        EventLevels.Register,
        ChallengeLevels.Register,
        // Scenes that are built by code.
        AlreadyRunning.Register,
        BattleScenes.Register,
        LoadingScenes.Register,
        // Scenes for developers.
        ShipTest.Register,
        DebugSetup.Register,
        TestField.Register,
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
        static () => Scenes.Register("ControlGallery", ControlGallery.BuildScene),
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
        TypicalPlayers.Register,
        SideMode.Register,
        // Features that act whenever a scene has loaded, in this order.
        EventUpdater.Register,
        PendingHomeActions.Register,
        SceneHistory.Register,
        HomeScreen.RegisterDayChanges,
        HomeEntries.Register,
        GiftBoxes.Register,
        RunningMission.Register,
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
