using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires fans of snaking bullets.</summary>
public class SkarvelSinWaveBulletNwayShot : SkarvelRoutineShot
{
    public float angleOffset;
    public int _WayNum = 4;
    public float _CenterAngle = 180;
    public float _WaveRangeSize = 40;
    public float _WaveSpeed = 10;
    public float _BetweenAngle = 10;
    public float _NextLineDelay = 0.1f;

    /// <summary>Whether the second half of the bullets, or all of them, snake the other way round.</summary>
    public bool flipHalf;
    public bool flipAll;

    /// <summary>
    /// Minimum and maximum of a random number added to the ways and bullets of each pattern; empty for none.
    /// </summary>
    public int[] numRandomOffset = [];

    int __bullNum;
    int __wayNum;
    int __rnd;

    /// <summary>Read once before each pattern, and therefore also draws the pattern's random numbers.</summary>
    protected override (bool, string) RequiredNumbers
    {
        get
        {
            DrawNumbers();
            return (__bullNum > 0 && _BulletSpeed > 0 && __wayNum > 0, "BulletNum or BulletSpeed or WayNum");
        }
    }

    void DrawNumbers()
    {
        __bullNum = _BulletNum;
        __wayNum = _WayNum;
        if (numRandomOffset.Length != 2)
            return;
        __rnd = numRandomOffset.GetRandomBetween();
        __bullNum = Math.Max(1, __bullNum + __rnd);
        __wayNum = Math.Max(1, __wayNum + __rnd);
    }

    protected override void Aim(float angle) => _CenterAngle = angle;

    protected override IEnumerator Pattern()
    {
        int bullets = __bullNum;
        int ways = __wayNum;
        if (useLocalAngle)
            _CenterAngle = LocalAngle + angleOffset;
        for (int i = 0, way = 0; i < bullets; i++, way++)
        {
            if (way >= ways)
            {
                way = 0;
                if (_NextLineDelay > 0)
                    yield return Pause(_NextLineDelay);
            }
            bool isFlipped = flipAll || (flipHalf && i >= bullets / 2);
            float center = FanCenter(_CenterAngle, ways, _BetweenAngle);
            float angle = SkarvelUtil.GetShiftedAngle(way, center, _BetweenAngle);
            if (!Fire(_BulletSpeed, angle, BulletSteering.Wave(isFlipped ? -_WaveSpeed : _WaveSpeed, _WaveRangeSize)))
                yield break;
        }
    }
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelSinWaveBulletNwayLockOnShot : SkarvelSinWaveBulletNwayShot
{
    protected override bool LocksOn => true;
}
