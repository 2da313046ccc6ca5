/*
 * Moves a camera by random offsets around a stored resting position while its list holds requests.
 * Callers reach it through Inst and hand in a ShakingData object, whose intensity Update adds to
 * the sum on each frame. The same object must be used to stop the shake, because the list finds it
 * by reference.
 */
namespace Vantorix.Game;

/// <summary>Shakes a camera while there are requests. Their intensities add up.</summary>
public sealed class CameraShaking : Component
{
    /// <summary>A shake request. Its owner keeps it, and uses it to start and stop the shake.</summary>
    public sealed class ShakingData
    {
        public object? id;
        public bool isShake = true;
        public float intensity;
    }

    static CameraShaking? instance;

    public static CameraShaking? Inst => instance.IsAlive() ? instance : null;

    public Transform cameraTF = null!;
    public Vector2 ORIGIN_CAMERA_POS;
    public readonly List<ShakingData> Datas = [];
    public float shakingValue;

    protected override void Wake()
    {
        if (Inst != null)
        {
            GameObject.Destroy();
            return;
        }
        instance = this;
        cameraTF ??= Transform;
        ORIGIN_CAMERA_POS = cameraTF.Position;
    }

    protected override void Update()
    {
        if (Datas.Count == 0)
            return;
        shakingValue = 0;
        foreach (ShakingData data in Datas)
            shakingValue += data.isShake ? data.intensity : 0;
        // The square root spreads the offsets evenly over a disc; without it they would crowd at
        // the centre.
        Vector2 offset = Angles.Direction(Rng.Range(0f, 360f)) * MathF.Sqrt(Rng.Value);
        // A sum of 6 at a delta of 1/60 moves the camera by at most 1 unit.
        cameraTF.Position = ORIGIN_CAMERA_POS + offset * (shakingValue * Time.Delta * 10);
    }

    public void StartShake(ShakingData? data)
    {
        if (data != null && !Datas.Contains(data))
            Datas.Add(data);
    }

    public void StartShake(ShakingData data, float time)
    {
        StartShake(data);
        Invoke(() => StopShake(data), time);
    }

    public void StopShake(ShakingData data)
    {
        Datas.Remove(data);
        cameraTF.Position = ORIGIN_CAMERA_POS;
    }
}
