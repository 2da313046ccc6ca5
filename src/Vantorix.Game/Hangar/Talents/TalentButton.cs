using System.Numerics;

namespace Vantorix.Game;

/// <summary>A talent on the talent screen. Its frame shows its progress.</summary>
public class TalentButton : Component
{
    static readonly string[] FrameSprites =
    [
        "ui/frame-common",
        "ui/frame-rare",
        "ui/frame-epic",
        "ui/frame-legend",
        "ui/frame-mythic",
    ];

    public Button Button = null!;
    public Image FrameImage = null!;
    public Image IconImage = null!;
    public GameObject SelectionMark = null!;
    public GameObject RedDot = null!;
    public Text LevelText = null!;
    public Text NameText = null!;

    /// <summary>
    /// Returns the frame for a level; it improves every three levels. The power-up talent has only 4 levels instead of
    /// 12, so each of them counts as three.
    /// </summary>
    public static string GetFrameSprite(Talent talent, int level) =>
        FrameSprites[Math.Min(level * 12 / talent.MaxLevel / 3, FrameSprites.Length - 1)];

    public void Show(Talent talent)
    {
        int level = talent.Level;
        FrameImage.Sprite = Sprite.Load(GetFrameSprite(talent, level));
        IconImage.Sprite = talent.LoadIcon();
        NameText.Key = talent.NameKey;
        IconImage.Effects.Grey = level == 0 ? 0.8f : 0;
        LevelText.Value = level >= talent.MaxLevel ? Localize("title_max") : Localize("level_number_short", level);
    }

    public void Bounce()
    {
        Tweens.StopAll(GameObject);
        Transform.LocalScale = Vector2.One;
        Transform.BounceScale(new Vector2(0.15f), 0.5f);
    }
}
