namespace Drovnik;

/// <summary>
/// Fills a text by key or with raw words and follows the language: font, side, and for Arabic letter shapes, order,
/// lines and a size at which it fits. In English the text keeps its settings as they were when this was attached.
/// </summary>
public sealed class LocText : Component
{
    private const float ArabicLineSpacing = 0.72f, SmallestShare = 0.6f, LineHeight = 1.35f;

    private UiText _text = null!;
    private string? _key;
    private object?[]? _args;
    private string? _raw;
    private bool _heavy, _wrap, _display;
    private TextAlign _anchor;

    /// <summary>The element's size for which the shown lines were broken or shrunk here; null when the canvas does that.</summary>
    private Vector2? _fittedFor;

    // As authored.
    private int _baseSize;
    private bool _baseWrap, _baseCut, _baseBestFit;
    private float _baseLineSpacing;

    public UiText Text => _text;
    public string? Key => _key;

    /// <summary>Shows nothing new yet: the next binding does.</summary>
    /// <param name="fit">Shrinks, down to 0.6 of its size, until it fits its element.</param>
    public static LocText Attach(UiText text, bool heavy = true, bool wrap = false, bool fit = true)
    {
        LocText localised = text.Owner.Get<LocText>() ?? text.Owner.Add<LocText>(l => l._text = text);
        localised.Bind(text, heavy, wrap, fit);
        return localised;
    }

    private void Bind(UiText text, bool heavy, bool wrap, bool fit)
    {
        (_text, _heavy, _wrap, _anchor) = (text, heavy, wrap, text.Align);
        if (fit)
        {
            text.BestFit = true;
            text.BestFitMax = text.Size;
            text.BestFitMin = Math.Max(10, Smallest(text.Size));
            text.Wrap = true;
            text.CutOverflow = true;
        }
        (_baseSize, _baseWrap, _baseCut, _baseBestFit, _baseLineSpacing) = (text.Size, text.Wrap, text.CutOverflow, text.BestFit, text.LineSpacing);
    }

    public void SetKey(string key, params object?[]? args)
    {
        if (_raw == null && _key == key && SameArguments(args))
            return;
        (_key, _args, _raw) = (key, args, null);
        Refresh();
    }

    public void SetRaw(string? raw)
    {
        raw ??= "";
        if (_key == null && _raw == raw)
            return;
        (_key, _args, _raw) = (null, null, raw);
        Refresh();
    }

    /// <summary>The face for titles; it has Latin letters only.</summary>
    public LocText AsDisplay(bool on = true)
    {
        _display = on;
        Refresh();
        return this;
    }

    /// <summary>The side as it is in English.</summary>
    public void SetAnchor(TextAlign anchor)
    {
        _anchor = anchor;
        Refresh();
    }

    public void Refresh()
    {
        if (!_text.Exists())
            return;
        string content;
        if (_raw != null)
            content = _raw;
        else if (_key != null)
            content = Loc.F(_key, _args);
        else
            return;

        _fittedFor = null;
        bool foreign = !Loc.Rtl && _raw != null && ArabicText.HasArabic(_raw);
        _text.Font = Loc.Rtl || foreign ? ArabicText.FaceFor(_heavy, _baseSize) : _display ? Loc.DisplayFont : Loc.Latin(_heavy);
        _text.Align = Loc.Mirror(_anchor);

        if (Loc.Rtl && _wrap)
            ShowWrapped(content);
        else if (Loc.Rtl || foreign)
            ShowLine(foreign ? ArabicText.ShapeNames(content) : Loc.Render(content));
        else
            ShowAsAuthored(content);
    }

    private void ShowWrapped(string content)
    {
        _fittedFor = _text.Rect.Size;
        float width = _text.Rect.Size.X > 1f ? _text.Rect.Size.X : _text.Rect.SizeDelta.X;
        _text.Size = _baseSize;
        _text.Wrap = _text.CutOverflow = _text.BestFit = false;
        _text.LineSpacing = _baseLineSpacing * ArabicLineSpacing;
        _text.Text = Loc.Render(Loc.Wrap(content, _text, width));
    }

    private void ShowLine(string shaped)
    {
        _fittedFor = _text.Rect.Size;
        _text.Align = (TextAlign)((int)TextAlign.MiddleLeft + (int)_text.Align % 3);
        _text.Wrap = _text.CutOverflow = _text.BestFit = false;
        _text.Size = FitSize(shaped);
        if (ArabicText.FaceFor(_heavy, _text.Size) is var smaller && smaller != _text.Font)
        {
            _text.Font = smaller;
            _text.Size = FitSize(shaped);
        }
        _text.Text = shaped;
    }

    private void ShowAsAuthored(string content)
    {
        _text.Size = _baseSize;
        _text.CutOverflow = _baseCut;
        _text.LineSpacing = _baseLineSpacing;
        _text.BestFit = _baseBestFit;
        _text.Wrap = _wrap || _baseWrap;
        _text.Text = content;
    }

    /// <summary>The size at which a line of drawn text fits its element, never below 0.6 of the authored one.</summary>
    private int FitSize(string shaped)
    {
        int size = _baseSize < 1 ? _text.Size : _baseSize;
        Vector2 box = _text.Rect.Size;
        if (box.X <= 1f)
            box.X = _text.Rect.SizeDelta.X;
        if (box.Y <= 1f)
            box.Y = _text.Rect.SizeDelta.Y;

        if (box.Y > 1f && !shaped.Contains('\n'))
            size = Math.Max(Smallest(size), Math.Min(size, (int)MathF.Floor(box.Y / LineHeight)));
        if (box.X <= 1f || shaped.Length == 0)
            return size;

        float measured = Font.MeasureWidth(shaped, _text.Settings with { Size = size, Wrap = false });
        return box.X >= measured ? size : Math.Max(Smallest(size), (int)MathF.Floor(box.X * size / measured));
    }

    private static int Smallest(int size) => (int)MathF.Round(SmallestShare * size);

    private bool SameArguments(object?[]? args)
    {
        int count = args?.Length ?? 0;
        if (count != (_args?.Length ?? 0))
            return false;
        for (int i = 0; i < count; i++)
            if (!Equals(args![i], _args![i]))
                return false;
        return true;
    }

    /// <summary>Elements are mostly placed after their text is set.</summary>
    protected override void LateUpdate()
    {
        if (_fittedFor is { } size && _text.Exists() && _text.Rect.Size != size)
            Refresh();
    }

    protected override void OnEnabled()
    {
        Loc.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Loc.Changed -= Refresh;
}
