using System.Numerics;

namespace Vantorix.Game;

/// <summary>A talent on the talent screen. Its frame shows its progress.</summary>
public class UITalentItem : Component
{
    static readonly string[] Frames =
    [
        "ui/frame-common",
        "ui/frame-rare",
        "ui/frame-epic",
        "ui/frame-legend",
        "ui/frame-mythic",
    ];

    public Button button = null!;
    public Image imgRank = null!;
    public Image imgIcon = null!;
    public GameObject select = null!;
    public GameObject notice = null!;
    public Text txtLevel = null!;
    public Text txtName = null!;

    /// <summary>
    /// Returns the frame for a level; it improves every three levels. The power-up talent has only 4 levels instead of
    /// 12, so each of them counts as three.
    /// </summary>
    public static string FrameOf(Talent talent, int level) =>
        Frames[Math.Min(level * 12 / talent.TopLevel / 3, Frames.Length - 1)];

    public void Show(Talent talent)
    {
        int level = talent.Level;
        imgRank.Sprite = Sprite.Load(FrameOf(talent, level));
        imgIcon.Sprite = Sprite.Load($"icons/{talent.Icon}");
        txtName.Key = talent.NameKey;
        imgIcon.Effects.Grey = level == 0 ? 0.8f : 0;
        txtLevel.Value = level >= talent.TopLevel ? Localize("title_max") : Localize("hangar_lv", level);
    }

    public void Active()
    {
        Tweens.KillAll(GameObject);
        Transform.LocalScale = Vector2.One;
        Transform.PunchScale(new Vector2(0.15f), 0.5f);
    }
}
