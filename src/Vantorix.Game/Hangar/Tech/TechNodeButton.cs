using System.Numerics;

namespace Vantorix.Game;

public sealed class TechNodeButton : Component
{
    static readonly Color LockedColor = Color.FromHex("#5C6C94");

    public Button Button = null!;
    public Image Frame = null!;
    public Image Icon = null!;
    public Text LevelText = null!;
    public GameObject CompletedGlow = null!;
    public GameObject RedDot = null!;

    internal TechTree.Node Node { get; private set; } = null!;

    internal static TechNodeButton Create(
        TechTree.Node node,
        Transform parent,
        Vector2 place,
        Action<TechTree.Node> click
    )
    {
        TechNodeButton item = Templates.Create("UI/TechNode", parent: parent).Get<TechNodeButton>()!;
        item.Node = node;
        item.GameObject.Name = "Tech" + node.Id;
        item.Get<UIRect>()!.AnchoredPosition = place;
        item.Icon.Sprite = Sprite.Load(TechTree.Of(node.Tech).Picture);
        item.Button.OnClick.SetOnlyListener(() => click(node));
        return item;
    }

    public void Show(bool isSelected)
    {
        int done = TechProgress.StepsDone(Node);
        bool isOpen = TechProgress.IsUnlocked(Node);
        bool isDone = done == TechTree.StepsPerNode;
        (string frameSprite, Color levelColor) = (isDone, isOpen) switch
        {
            (true, _) => ("ui/node-max", Color.FromHex("#FFE08A")),
            (_, true) => ("ui/node-active", Color.White),
            _ => ("ui/node-idle", LockedColor),
        };
        Frame.Sprite = Sprite.Load(frameSprite);
        Icon.Color = isOpen ? Color.White : LockedColor;
        LevelText.Value = isDone ? Localize("title_max") : $"{done}/{TechTree.StepsPerNode}";
        LevelText.Color = levelColor;
        CompletedGlow.SetActive(isSelected);
        RedDot.SetActive(TechProgress.CanPayStep(Node));
    }

    public void Bounce()
    {
        Transform.LocalScale = Vector2.One;
        Transform.BounceScale(new Vector2(0.25f), 0.45f, 4).RunWhilePaused();
    }
}
