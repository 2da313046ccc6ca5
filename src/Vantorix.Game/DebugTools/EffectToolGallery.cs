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
        (typeof(MGAnimGroup), "Bosses/B01"),
        (typeof(MGAnimSequenceGroup), "Bosses/B13"),
        (typeof(MGRandomAnim), "Bosses/B08"),
        (typeof(MGRandomExpDestruction), "Bosses/Common/Freighter"),
        (typeof(MGRingBlowPhysic), "Bosses/B06"),
        (typeof(MGAttachColor), "Bosses/B09"),
        (typeof(MGAttachExistenceGrp), "Bosses/B07"),
        (typeof(MGAttachExistenceGroup), "Bosses/B08"),
        (typeof(MGAttachParticlePlay), "Bosses/Common/Beam"),
        (typeof(MGAttachTransform), "Bosses/B08"),
        (typeof(MGLineRendererPoints), "Bosses/B07"),
        (typeof(MGSimpleLineScroller), "Bosses/Common/Boxes"),
        (typeof(MGTweenLineWidth), "Bosses/B07"),
        (typeof(MGCloneLineRenderer), "Bosses/B07"),
        (typeof(LineBeamAnimator), "Traps/Wall"),
        (typeof(MGSimpleLineChain), "Bosses/B11"),
        (typeof(MGTransforms), "Bosses/B11"),
        (typeof(MGRandomSprite), "Bosses/Common/Freighter"),
        (typeof(MGCloaking), "Bosses/M8"),
        (typeof(MGRandomFlyBy), "Looks/FarSquadron"),
        (typeof(MGTweenRotation), "Bosses/Common/BoxToken"),
        (typeof(MGTweenScale), "Bosses/Common/TimeBomb"),
        (typeof(MGTweenSpriteSize), "Bosses/Common/Beam"),
        (typeof(MGTweenPosition), "Looks/FarSquadron"),
        (typeof(MGRandomRotateRange), "EscapePod"),
        (typeof(MGAnimShake), "Bosses/Common/PushBox"),
        (typeof(PluvetHair), "Bosses/Common/WingFlakes"),
        (typeof(MGSpin), "EnemyMirror"),
        (typeof(MGSteerOnMove), "IceComet"),
        (typeof(MGDimBurnEffect), "Bosses/B03"),
        (typeof(MGOptimize_Particle), "Bosses/Common/Fire"),
        (typeof(BulletAutoRelease), "FallingEggs"),
        (typeof(MGAutoDisable), "Bosses/Common/Bolt"),
        (typeof(MGAutoDisableCol), "Bosses/Common/TimeBomb"),
        (typeof(MGAutoClearEffect), "IceComet"),
        (typeof(MGDelayActivateObjs), "Bosses/Common/Bolt"),
        (typeof(MGInvokeOnEnable), "Bosses/Common/Bolt"),
        (typeof(MGDelayedAction), "Bosses/Common/SnakeVolley"),
        (typeof(MGActivateOnDisable), "Bosses/B01"),
        (typeof(MGPlayAudioRemote), "Bosses/Common/Bolt"),
    ];

    GameObject? shown;
    Text title = null!;

    /// <summary>Index of the component that is shown.</summary>
    int at;

    public static void Register() =>
        Scenes.Register(
            nameof(EffectToolGallery),
            static () =>
            {
                GameManager battle = new GameObject(nameof(GameManager)).Add<GameManager>();
                battle.Mode = BattleMode.Campaign;
                battle.Enabled = battle.GameObject.Add<UIGameplay>().Enabled = false;
                Templates.Create(PlayerShip.Template, PlayerShip.StartPosition);
                new GameObject(nameof(EffectToolGallery)).Add<EffectToolGallery>();
            }
        );

    protected override void Start()
    {
        GameManager.state = GameManager.State.Playing;
        Player.Instance.canDie = false;
        (title, _) = GalleryText.Make();
        Show(0);
    }

    protected override void Update()
    {
        PlayerController.Instance.shootBanned = true;
        if (Input.KeyDown(Key.Right))
            Show(at + 1);
        if (Input.KeyDown(Key.Left))
            Show(at - 1);
    }

    void Show(int index)
    {
        if (shown.IsAlive())
            shown.Destroy();
        PatternField.Clear();
        at = (index + Tools.Length) % Tools.Length;
        (Type tool, string template) = Tools[at];
        title.Value = $"{at + 1}/{Tools.Length}  {tool.Name}\n{template}";
        shown = Templates.Create(template, new Vector2(0, 1.5f));
        shown.SetActive(true);
        // This component activates the parts itself.
        if (shown.Get<MGDelayActivateObjs>() == null)
        {
            foreach (Transform part in shown.Transform.Children)
                part.GameObject.SetActive(true);
        }
        shown.GetAllInChildren<ParticleSystem>().ForEach(static effect => effect.Play());
    }
}
