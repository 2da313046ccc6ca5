using System.Numerics;

namespace Vantorix.Game;

/// <summary>Adapts a weapon to the evolve level of its ship: bullets, scales, parts and line widths.</summary>
public class EvolveLevelAdapter : Component
{
    /// <summary>Index of the ship whose evolve level applies; -1 for the current ship.</summary>
    public int FixedShipIndex = -1;
    public ShotBulletTemplates[] BulletsByLevel = [];
    public LevelScales[] ScalesByLevel = [];
    public LevelObjects[] ObjectsByLevel = [];
    public LevelLineWidths[] LineWidthsByLevel = [];

    public int EvolveLevel =>
        FixedShipIndex < 0 ? PlayerShip.Instance.EvolveLevel : GameSession.BattleEvolveStages[FixedShipIndex];

    protected override void OnEnable()
    {
        int level = EvolveLevel;
        foreach (ShotBulletTemplates bullets in BulletsByLevel)
        {
            int index = IndexFor(level, bullets.TemplatesByEvolveLevel.Count);
            if (bullets.Shot != null)
                bullets.Shot.BulletTemplate = bullets.TemplatesByEvolveLevel[index];
        }
        foreach (LevelScales scales in ScalesByLevel)
        {
            int index = IndexFor(level, scales.Scales.Length);
            foreach (Transform target in scales.Targets)
                target.LocalScale = scales.Scales[index];
        }
        ShowObjectsOnlyOfLevel(IndexFor(level, ObjectsByLevel.Length));
        foreach (LevelLineWidths widths in LineWidthsByLevel)
        {
            int index = IndexFor(level, widths.Widths.Length);
            foreach (LineRenderer line in widths.Lines)
                line.WidthFactor = widths.Widths[index];
        }
    }

    /// <summary>Lists with only three entries use the last one for level 3, too.</summary>
    static int IndexFor(int level, int count) => level == 3 && count == 3 ? 2 : level;

    void ShowObjectsOnlyOfLevel(int shownLevel)
    {
        for (int level = 0; level < ObjectsByLevel.Length; level++)
        {
            if (level != shownLevel)
                SetObjectsShown(level, false);
        }
        // At the end, because an object can belong to several levels.
        if (shownLevel < ObjectsByLevel.Length)
            SetObjectsShown(shownLevel, true);
    }

    public void SetObjectsShown(int level, bool isShown)
    {
        foreach (GameObject part in ObjectsByLevel[level].Objects)
            part.SetActive(isShown);
    }
}

public class LevelScales
{
    public Transform[] Targets = [];
    public Vector2[] Scales = [];
}

public class LevelObjects
{
    public GameObject[] Objects = [];
}

public class LevelLineWidths
{
    public LineRenderer[] Lines = [];
    public float[] Widths = [];
}
