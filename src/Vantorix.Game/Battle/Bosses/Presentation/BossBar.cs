namespace Vantorix.Game;

/// <summary>Marks on a boss's health bar where its next phases begin.</summary>
public sealed class BossBar : Component
{
    const float Height = 0.24f, Thickness = 0.04f;

    public MGBossController boss = null!;

    /// <summary>From the left end of the bar.</summary>
    public float width = 5.46f;

    bool isMarked;

    protected override void Update()
    {
        if (isMarked || boss.maxHp <= 0)
            return;
        isMarked = true;
        float left = boss.maxHp;
        foreach (List<MGBaseModule> phase in boss.phaseObjects)
        {
            left -= phase.Sum(static part => part.maxHp);
            if (left > boss.maxHp * 0.02f)
                Mark(left / boss.maxHp);
        }
    }

    void Mark(float share)
    {
        GameObject mark = new("Mark", parent: Transform);
        mark.Transform.LocalPosition = new Vector2(width * (share - 0.5f), 0);
        mark.Transform.LocalScale = new Vector2(Thickness, Height) / 0.01f;
        SpriteRenderer picture = mark.Add<SpriteRenderer>();
        (picture.Sprite, picture.SortingLayer, picture.Order, picture.Color) = (Sprite.White, "Hud", 2, Color.Hex("#FFE6B0"));
    }
}
