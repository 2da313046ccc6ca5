namespace Vantorix.Game;

public static partial class GameStart
{
    /// <summary>Registers the templates and scenes that are built in code, one line per feature.</summary>
    static readonly Action[] Registrations =
    [
        StaticFieldReset.Register,
        static () => Button.CurrenciesOf = PriceTag.CurrenciesOn,
        AlreadyRunning.Register,
        RegisterNames,
        BulletTemplates.Register,
        ShipBulletTemplates.Register,
        BlastTemplates.Register,
        HeroMineCircle.Register,
        Ship14Looks.Register,
        EvolveDroneLooks.Register,
        EvolveRigLooks.Register,
        ExtraGunLooks.Register,
        DroneLooks.Register,
        SupportGunLooks.Register,
        ImpactTemplates.Register,
        PiercingLaser.Register,
        MGPointDefence.Register,
        MGIceColumn.Register,
        MGFlameColumn.Register,
        OrbitalShields.Register,
        ShipLooks.Register,
        PlayerShip.Register,
        SoundCheck.Register,
        TextCheck.Register,
        BattleScenes.Register,
        PickupTemplates.Register,
        ShipTest.Register,
        MGDebugSetup.Register,
        TestField.Register,
        EnemyEffects.Register,
        HazardTemplates.Register,
        BossBook.Register,
        RockTemplates.Register,
        PatternGallery.Register,
        PictureGallery.Register,
        EffectGallery.Register,
        EnemyGallery.Register,
        BossGallery.Register,
        MGBossTest.Register,
        EnemyAttackGallery.Register,
        EffectToolGallery.Register,
        VariantGallery.Register,
        RewardIcons.Register,
        RichHangar.Register,
        MGDataTool.Register,
        ExpertRoom.Register,
        RogueliteRoom.Register,
        UniverseXTestManager.Register,
        QuestsRoom.Register,
        EventsRoom.Register,
        ClansRoom.Register,
        VersusTestScenes.Register,
        LadderRoom.Register,
        SurvivalTestScenes.Register,
        EventUpdater.Register,
        PendingHomeActions.Register,
        SceneHistory.Register,
        HomeController.Register,
        HomeEntries.Register,
        GiftBoxes.Register,
        Mission.Register,
        EventLevels.Register,
        ChallengeLevels.Register,
        TypicalPlayers.Register,
        SideLevels.Register,
        LoadingModes.Register,
        static () => Scenes.Register("UIGallery", UIGallery.Build),
    ];

    static bool isRegistered;

    /// <summary>Runs once per process, before the first scene.</summary>
    public static void Register()
    {
        if (isRegistered)
            return;
        isRegistered = true;
        foreach (Action register in Registrations)
            register();
    }
}
