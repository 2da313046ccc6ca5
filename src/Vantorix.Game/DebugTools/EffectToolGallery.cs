using System.Xml.Linq;

namespace Vantorix.Game;

/// <summary>Shows each of the small components from which templates get their life, in the smallest template that has it: left and right step.</summary>
public sealed class EffectToolGallery : Component
{
    static readonly Type[] Tools =
    [
        typeof(MGAnimGroup), typeof(MGAnimSequenceGroup), typeof(MGRandomAnim), typeof(MGRandomExpDestruction), typeof(MGRingBlowPhysic),
        typeof(MGAttachColor), typeof(MGAttachExistanceGrp), typeof(MGAttachExistanceGroup), typeof(MGAttachParticlePlay), typeof(MGAttachTransform),
        typeof(MGLineRendererPoints), typeof(MGSimpleLineScroller), typeof(MGTweenLineWidth), typeof(MGCloneLineRenderer), typeof(LineBeamAnimator),
        typeof(MGSimpleLineChain), typeof(MGTransforms), typeof(MGRandomSprite), typeof(MGCloaking), typeof(MGColorChangeGroup),
        typeof(MGRandomFlyBy), typeof(MGTweenRotation), typeof(MGTweenScale), typeof(MGTweenSpriteSize), typeof(MGTweenPosition),
        typeof(MGRandomRotateRange), typeof(MGAnimShake), typeof(PluvetHair), typeof(MGSpin), typeof(MGSteerOnMove), typeof(MGDimBurnEffect),
        typeof(MGOptimize_Particle), typeof(BulletAutoRelease), typeof(MGAutoDisable), typeof(MGAutoDisableCol), typeof(MGAutoClearEffect),
        typeof(MGDelayActivateObjs), typeof(MGInvokeOnEnable), typeof(MGDelayedAction), typeof(MGActivateOnDisable), typeof(MGPlayAudioRemote),
    ];

    readonly List<(string Tool, string Template)> shows = [];
    GameObject? shown;
    Text title = null!;
    int at;

    public static void Register() => Scenes.Register(nameof(EffectToolGallery), static () =>
    {
        GameManager battle = new GameObject(nameof(GameManager)).Add<GameManager>();
        battle.Mode = BattleMode.Campaign;
        battle.Enabled = battle.GameObject.Add<UIGameplay>().Enabled = false;
        Templates.Create(PlayerShip.Template, PlayerShip.StartPlace);
        new GameObject(nameof(EffectToolGallery)).Add<EffectToolGallery>();
    });

    protected override void Start()
    {
        GameManager.state = GameManager.State.Playing;
        Player.Instance.canDie = false;
        (title, _) = GalleryText.Make();
        List<(string Name, HashSet<string> Has)> templates = [.. Assets.List("", ".xml").Where(static name => !name.StartsWith("Scenes/", StringComparison.Ordinal))
            .Select(static name => (name, Text: Assets.Text(name + ".xml")!)).OrderBy(static file => file.Text.Length)
            .Select(static file => (file.name, XDocument.Parse(file.Text).Descendants().Select(static element => element.Name.LocalName).ToHashSet()))];
        foreach (Type tool in Tools)
        {
            if (templates.Find(file => file.Has.Contains(tool.Name)) is { Name: { } template })
                shows.Add((tool.Name, template));
        }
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

    void Show(int step)
    {
        if (shown.IsAlive())
            shown.Destroy();
        PatternField.Clear();
        at = (step + shows.Count) % shows.Count;
        (string tool, string template) = shows[at];
        title.Value = $"{at + 1}/{shows.Count}  {tool}\n{template}";
        shown = Templates.Create(template, new Vector2(0, 1.5f));
        shown.SetActive(true);
    }
}
