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
        FixedShipIndex < 0 ? PlayerShip.Instance.EvolveLevel : PlayerState.BattleEvolveStages[FixedShipIndex];

    protected override void OnEnable()
    {
        int level = EvolveLevel;
        foreach (ShotBulletTemplates pair in BulletsByLevel)
        {
            if (pair.Shot != null)
                pair.Shot.BulletTemplate = pair.TemplatesByEvolveLevel[
                    IndexFor(level, pair.TemplatesByEvolveLevel.Count)
                ];
        }
        foreach (LevelScales pair in ScalesByLevel)
        {
            foreach (Transform target in pair.Targets)
                target.LocalScale = pair.Scales[IndexFor(level, pair.Scales.Length)];
        }
        ShowObjectsOnlyOfLevel(IndexFor(level, ObjectsByLevel.Length));
        foreach (LevelLineWidths pair in LineWidthsByLevel)
        {
            foreach (LineRenderer line in pair.Lines)
                line.WidthFactor = pair.Widths[IndexFor(level, pair.Widths.Length)];
        }
    }

    /// <summary>Lists with only three entries use the last one for level 3, too.</summary>
    static int IndexFor(int level, int count) => level == 3 && count == 3 ? 2 : level;

    void ShowObjectsOnlyOfLevel(int shown)
    {
        for (int i = 0; i < ObjectsByLevel.Length; i++)
        {
            if (i != shown)
                SetObjectsShown(i, false);
        }
        if (shown < ObjectsByLevel.Length)
            SetObjectsShown(shown, true);
    }

    public void SetObjectsShown(int i, bool isShown)
    {
        foreach (GameObject part in ObjectsByLevel[i].Objects)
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
