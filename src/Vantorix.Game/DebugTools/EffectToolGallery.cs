/*
 * Steps through a fixed list of effect components by creating, for each, a template that contains
 * it. Register sets up a scene with a battle that doesn't run and a player ship, because the
 * templates are parts of battles. Start then shows the first entry, and Update moves on with the
 * arrow keys. Show does the replacing: it is the one place that changes shownObject and
 * shownIndex, so the two always belong together.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows all small effect components, each in a template that uses it. The left and right arrow keys switch between
/// them.
/// </summary>
public sealed class EffectToolGallery : Component
{
    /// <summary>Each component with a template that shows it well.</summary>
    static readonly (Type Tool, string Template)[] Tools =
    [
        (typeof(AnimationGroup), "Bosses/WarMachine"),
        (typeof(AnimationSequencePlayer), "Bosses/ThreeHeadedDragon"),
        (typeof(RandomAnimation), "Bosses/Sun"),
        (typeof(GradualDestruction), "Bosses/Common/Freighter"),
        (typeof(PieceRingBlast), "Bosses/Disc"),
        (typeof(ColorFollower), "Bosses/Dragon"),
        (typeof(LinkedLifetimeGroup), "Bosses/Kraken"),
        (typeof(GroupEndDeactivator), "Bosses/Sun"),
        (typeof(ParticlesWhileActive), "Bosses/Common/Beam"),
        (typeof(TransformFollower), "Bosses/Sun"),
        (typeof(LineThroughObjects), "Bosses/Kraken"),
        (typeof(LineScroller), "Bosses/Common/Boxes"),
        (typeof(LineThinner), "Bosses/Kraken"),
        (typeof(LineCopy), "Bosses/Kraken"),
        (typeof(LineBeamAnimator), "Traps/Wall"),
        (typeof(LinkedLines), "Bosses/Starfish"),
        (typeof(SharedScale), "Bosses/Starfish"),
        (typeof(RandomSprite), "Bosses/Common/Freighter"),
        (typeof(BossCloak), "Bosses/MiniStealth"),
        (typeof(RandomFlyBy), "Looks/FarSquadron"),
        (typeof(RotationTween), "Bosses/Common/CrateRewardToken"),
        (typeof(ScaleTween), "Bosses/Common/TimeBomb"),
        (typeof(SpriteSizeTween), "Bosses/Common/Beam"),
        (typeof(PositionTween), "Looks/FarSquadron"),
        (typeof(RandomSwing), "Enemies/EscapePod"),
        (typeof(ObjectShaker), "Bosses/Common/PushableCrate"),
        (typeof(SinkingFeather), "Bosses/Common/WingFlakes"),
        (typeof(Rotator), "Enemies/Mirror"),
        (typeof(MovementFacing), "Enemies/IceComet"),
        (typeof(PartFireDimmer), "Bosses/IronSkull"),
        (typeof(ParticleThinner), "Bosses/Common/PartFire"),
        (typeof(GroupDespawner), "Enemies/FallingEggs"),
        (typeof(AutoDisable), "Bosses/Common/Bolt"),
        (typeof(BriefCollider), "Bosses/Common/TimeBomb"),
        (typeof(EffectClearer), "Enemies/IceComet"),
        (typeof(DelayedActivation), "Bosses/Common/Bolt"),
        (typeof(EnableSignal), "Bosses/Common/Bolt"),
        (typeof(DelayedSignal), "Bosses/Common/SnakeVolley"),
        (typeof(ActivationOnDisable), "Bosses/WarMachine"),
        (typeof(SoundOnEnable), "Bosses/Common/Bolt"),
    ];

    /// <summary>
    /// Null until the first call of Show. The object may also vanish by itself while it is shown,
    /// so check it with Exists.
    /// </summary>
    GameObject? shownObject;
    /// <summary>
    /// Set in Start before the first call of Show, which writes to it.
    /// </summary>
    Text titleText = null!;

    /// <summary>Index of the component that is shown.</summary>
    int shownIndex;

    public static void Register() =>
        Scenes.Register(
            nameof(EffectToolGallery),
            static () =>
            {
                BattleManager battle = new GameObject(nameof(BattleManager)).Add<BattleManager>();
                battle.Mode = BattleMode.Campaign;
                battle.GameObject.Add<BattleScreen>().Enabled = false;
                // Manager and screen exist but are disabled, so that no battle runs beside the
                // gallery.
                battle.Enabled = false;
                // The ship has to come before the gallery, which uses PlayerShip.Instance and
                // PlayerController.Instance without a check.
                Templates.Create(PlayerShipTemplate.Name, PlayerShipTemplate.StartPosition);
                new GameObject(nameof(EffectToolGallery)).Add<EffectToolGallery>();
            }
        );

    protected override void Start()
    {
        BattleManager.State = BattleState.Playing;
        // The shown templates include bosses and traps, whose attacks could otherwise kill the
        // ship.
        PlayerShip.Instance.CanDie = false;
        (titleText, _) = GalleryText.Create();
        Show(0);
    }

    protected override void Update()
    {
        // The ship must not destroy what is shown. Animations of bosses can end this ban, so renew it in every frame.
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        if (Input.WasKeyPressed(Key.Right))
            Show(shownIndex + 1);
        if (Input.WasKeyPressed(Key.Left))
            Show(shownIndex - 1);
    }

    /// <summary>
    /// Takes an index that may be one step outside the list, replaces the shown object and starts
    /// its effects.
    /// </summary>
    void Show(int index)
    {
        if (shownObject.Exists())
            shownObject.Destroy();
        PatternField.Clear();
        // Wraps at both ends: with 40 entries, 40 becomes 0 and -1 becomes 39. Without adding the
        // length, -1 % 40 would stay -1 in C# and the array access would fail.
        shownIndex = (index + Tools.Length) % Tools.Length;
        (Type tool, string template) = Tools[shownIndex];
        // The component's type is used for its name only. Nothing here checks that the template
        // contains it, so keep the pairs in Tools right by hand.
        titleText.Value = $"{shownIndex + 1}/{Tools.Length}  {tool.Name}\n{template}";
        shownObject = Templates.Create(template, new Vector2(0, 1.5f));
        shownObject.SetActive(true);
        // This component activates the parts itself.
        if (shownObject.Get<DelayedActivation>() == null)
        {
            // Switches on direct children only; parts further down keep the state the template
            // gives them.
            foreach (Transform part in shownObject.Transform.Children)
                part.GameObject.SetActive(true);
        }
        // Comes after the activation, so that effects in parts that were just switched on are
        // played too.
        shownObject.GetAllInChildren<ParticleSystem>().ForEach(static effect => effect.Play());
    }
}
