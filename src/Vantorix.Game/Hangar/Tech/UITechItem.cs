/*
 * Displays one tech node as a button with frame, icon, step count, glow and notice. Create builds
 * it from a template, stores the node and passes that node to the click handler. Show must run
 * afterwards, and again after each change of progress or selection, since it takes the state from
 * TechManager and nothing updates by itself.
 */
using System.Numerics;

namespace Vantorix.Game;

public sealed class UITechItem : Component
{
    static readonly Color LockedColor = Color.Hex("#5C6C94");

    public Button button = null!;
    public Image frame = null!;
    public Image icon = null!;
    public Text txtLevel = null!;
    public GameObject glow = null!;
    public GameObject notice = null!;

    internal TechTree.Node Node { get; private set; } = null!;

    internal static UITechItem Create(TechTree.Node node, Transform parent, Vector2 place, Action<TechTree.Node> click)
    {
        UITechItem item = Templates.Create("UI/TechNode", parent: parent).Get<UITechItem>()!;
        item.Node = node;
        item.GameObject.Name = "Tech" + node.Id;
        item.Get<UIRect>()!.AnchoredPosition = place;
        item.icon.Sprite = Sprite.Load(TechTree.Of(node.Tech).Picture);
        item.button.OnClick.Set(() => click(node));
        return item;
    }

    public void Show(bool isSelected)
    {
        int done = TechManager.StepsDone(Node);
        bool isOpen = TechManager.IsOpen(Node);
        // Done takes precedence over open in the choice below, and a node that is neither gets the
        // idle frame and the locked colour. An open node with two steps done shows "2/3" in white.
        bool isDone = done == TechTree.Steps;
        (string frameSprite, Color levelColor) = (isDone, isOpen) switch
        {
            (true, _) => ("ui/node-max", Color.Hex("#FFE08A")),
            (_, true) => ("ui/node-active", Color.White),
            _ => ("ui/node-idle", LockedColor),
        };
        frame.Sprite = Sprite.Load(frameSprite);
        icon.Color = isOpen ? Color.White : LockedColor;
        txtLevel.Value = isDone ? Localize("title_max") : $"{done}/{TechTree.Steps}";
        txtLevel.Color = levelColor;
        glow.SetActive(isSelected);
        notice.SetActive(TechManager.CanUpgrade(Node));
    }

    public void Bounce()
    {
        // A punch that is still running may have left another scale, so each one starts from the
        // normal size.
        Transform.LocalScale = Vector2.One;
        Transform.PunchScale(new Vector2(0.25f), 0.45f, 4).Unscaled();
    }
}
