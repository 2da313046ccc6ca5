namespace Vantorix.Game;

/// <summary>Marks on a boss's health bar where its next phases begin; what he has just lost lingers in it for a moment.</summary>
public sealed class BossBar : Component
{
    const float Height = 0.24f, Thickness = 0.04f;

    public MGBossController boss = null!;
    public Transform fill = null!, lost = null!;

    /// <summary>From the left end of the bar.</summary>
    public float width = 5.46f;

    /// <summary>After that time it drains, by so much a second.</summary>
    const float Lingers = 0.5f, Drains = 0.35f;

    bool isMarked;
    float sinceLoss, shown = 1;

    protected override void LateUpdate()
    {
        sinceLoss = fill.LocalScale.X < shown ? 0 : sinceLoss + Time.Delta;
        shown = fill.LocalScale.X;
        float left = lost.LocalScale.X;
        if (left < shown)
            left = shown;
        else if (sinceLoss > Lingers || left - shown > Drains)
            left = Math.Max(shown, left - Drains * Time.Delta);
        lost.LocalScale = new Vector2(left, 1);
    }

    protected override void Update()
    {
        // A result lies over a boss who lives on.
        if (GameManager.HasEnded)
            GameObject.SetActive(false);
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
