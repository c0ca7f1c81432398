namespace Drovnik;

/// <summary>
/// Reports the frame rate every ten seconds and, on phones and without a graphics card, keeps the picture as sharp as the
/// frame rate allows.
/// </summary>
public sealed class FrameRateWatch(GameConfig config)
{
    private const float WindowSeconds = 10f;

    /// <summary>A longer frame is a pause of the application and says nothing about its speed.</summary>
    private const float StallSeconds = 1.5f;

    private float _clock;
    private int _frames;
    private float _worst;
    private float _scaleCeiling = 1f;
    private int _windowsWithHeadroom;

    /// <summary>Menus and battle keep a sharpness each, as one may be far slower to draw: that of whichever isn't shown.</summary>
    private float _otherScale = 1f;
    private bool _isBattle;

    /// <summary>Counts a frame of that many real seconds.</summary>
    public void Sample(float seconds, GameBootstrap game)
    {
        if (Host.Current is { FixedStep: not null })
            return; // such frames say nothing about the machine

        if (_isBattle != (game.Round == GameBootstrap.RoundState.Running))
            ChangeView(game.Tier);
        _frames++;
        _clock += seconds;
        _worst = MathF.Max(_worst, seconds);
        if (_clock < WindowSeconds)
            return;

        float fps = _frames / _clock;
        Vector2 size = Device.ScreenSize;
        Log.Info($"[Drovnik] FPS {fps:0.0} avg, worst frame {_worst * 1000:0} ms, {size.X:0}x{size.Y:0}, round {game.Round}, "
            + $"units {game.Units?.Count ?? 0}");

        if (_worst < StallSeconds && !game.IsPaused && Adapts(game.Tier) && !DevBench.FreezeRenderScale)
            AdaptRenderScale(fps, game.Tier);
        (_clock, _frames, _worst) = (0f, 0, 0f);
    }

    private void ChangeView(GraphicsTier tier)
    {
        _isBattle = !_isBattle;
        if (!Adapts(tier) || DevBench.FreezeRenderScale)
            return;

        (Quality.RenderScale, _otherScale) = (_otherScale, Quality.RenderScale);
        (_clock, _frames, _worst, _windowsWithHeadroom) = (0f, 0, 0f, 0);
    }

    /// <summary>Who asks for the highest tier on a processor wants its picture, however long it takes.</summary>
    private static bool Adapts(GraphicsTier tier) => Device.IsPhone || Device.IsSoftwareRenderer && tier != GraphicsTier.High;

    /// <summary>Limits a weak machine's picture to the pixels that its budget allows.</summary>
    public void CapRenderPixels(GraphicsTier tier)
    {
        if (!Adapts(tier))
            return;

        Vector2 size = Device.ScreenSize;
        float budget = MathF.Max(config.MobileMaxRenderPixels, 500_000f);
        float scale = Math.Clamp(MathF.Sqrt(budget / (size.X * size.Y)), 0.5f, 1f);
        _scaleCeiling = MathF.Min(scale, GraphicsTiers.StartScale(tier));
        Quality.RenderScale = _otherScale = _scaleCeiling;
        Log.Info($"[Drovnik] Render scale {_scaleCeiling:0.00} for {size.X:0}x{size.Y:0}, graphics tier {tier} "
            + $"({Device.GpuName}, {Device.MemoryMegabytes} MB)");
    }

    /// <summary>A slow window costs sharpness at once; it comes back after three good ones.</summary>
    public void AdaptRenderScale(float fps, GraphicsTier tier)
    {
        float floor = Math.Clamp(MathF.Min(config.MobileMinRenderScale, GraphicsTiers.MinScale(tier)), 0.45f, 1f);
        float scale = Quality.RenderScale;
        if (fps < config.TargetFrameRate * 0.86f)
        {
            _windowsWithHeadroom = 0;
            if (scale > floor + 0.01f)
                Rescale(MathF.Max(floor, scale * 0.92f), "down", fps);
        }
        else if (fps >= config.TargetFrameRate * 0.96f && scale < _scaleCeiling - 0.01f)
        {
            if (++_windowsWithHeadroom < 3)
                return;

            _windowsWithHeadroom = 0;
            Rescale(MathF.Min(_scaleCeiling, scale * 1.06f), "up", fps);
        }
        else
        {
            _windowsWithHeadroom = 0;
        }
    }

    private static void Rescale(float scale, string direction, float fps)
    {
        Quality.RenderScale = scale;
        Log.Info($"[Drovnik] Render scale {direction} to {scale:0.00} ({fps:0.0} fps)");
    }
}
