/*
 * Draws one node of the tech tree and reports clicks on it. Create makes the button from a
 * template, ties it to a node and wires the click, and has to come first because Refresh reads
 * Node. Refresh then derives the whole look from TechProgress, so it must run again whenever
 * progress or the selection changes. The button itself stores no progress.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>A node of the tech tree.</summary>
public sealed class TechNodeButton : Component
{
    static readonly Color LockedColor = Color.FromHex("#5C6C94");
    static readonly Color DoneColor = Color.FromHex("#FFE08A");

    public Button Button = null!;
    public Image Frame = null!;
    public Image Icon = null!;
    public Text LevelText = null!;
    public GameObject SelectionGlow = null!;
    public GameObject RedDot = null!;

    internal TechTree.Node Node { get; private set; } = null!;

    internal static TechNodeButton Create(
        TechTree.Node node,
        Transform parent,
        Vector2 place,
        Action<TechTree.Node> onClick
    )
    {
        TechNodeButton item = Templates.Create("UI/TechNodeButton", parent: parent).Get<TechNodeButton>()!;
        item.Node = node;
        item.GameObject.Name = "Tech" + node.Id;
        item.Get<UIRect>()!.AnchoredPosition = place;
        item.Icon.Sprite = Sprite.Load(TechTree.GetTechInfo(node.Tech).Picture);
        item.Button.Clicked.SetOnlyListener(() => onClick(node));
        return item;
    }

    public void Refresh(bool isSelected)
    {
        bool isUnlocked = TechProgress.IsUnlocked(Node);
        Icon.Color = isUnlocked ? Color.White : LockedColor;
        // A finished node is handled first and ignores the lock for its frame and text. Otherwise,
        // one step done reads "1/3".
        if (TechProgress.IsDone(Node))
        {
            Frame.Sprite = Sprite.Load("ui/node-max");
            LevelText.Value = Localize("title_max");
            LevelText.Color = DoneColor;
        }
        else
        {
            Frame.Sprite = Sprite.Load(isUnlocked ? "ui/node-active" : "ui/node-idle");
            LevelText.Value = $"{TechProgress.GetStepsDone(Node)}/{TechTree.StepsPerNode}";
            LevelText.Color = isUnlocked ? Color.White : LockedColor;
        }
        SelectionGlow.SetActive(isSelected);
        RedDot.SetActive(TechProgress.CanPayStep(Node));
    }

    public void Bounce()
    {
        // Restores the normal size first, so that a bounce which interrupts another does not start
        // from a half-scaled button.
        Transform.LocalScale = Vector2.One;
        Transform.BounceScale(new Vector2(0.25f), 0.45f, 4).RunWhilePaused();
    }
}
