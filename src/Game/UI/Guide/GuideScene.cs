namespace Drovnik;

/// <summary>One page of the guide: a picture built once and then posed, every frame, from the time into its loop.</summary>
public abstract class GuideScene(int chapter, string title, string subtitle, string english, string englishSubtitle)
{
    private readonly List<Action> _deferred = new(8);
    private bool _entered, _fromRight;

    public int Chapter { get; } = chapter;
    /// <summary>Seconds of one loop.</summary>
    public float Period { get; protected set; } = 5f;

    // Arabic in both languages; keys in braces become their texts in the player's language.
    public string Title => GuideText.Resolve(title);
    public string Subtitle => GuideText.Resolve(subtitle);

    /// <summary>What the page shows, for who can't read Arabic.</summary>
    public string English => GuideText.Resolve(english);
    public string EnglishSubtitle => GuideText.Resolve(englishSubtitle);

    public UiRect Root { get; private set; } = null!;
    protected GuideKit Kit { get; private set; } = null!;
    /// <summary>Fades the whole picture.</summary>
    protected UiGroup Content { get; private set; } = null!;
    /// <summary>The picture is built under this; its middle is (0, 0).</summary>
    protected UiRect Page { get; private set; } = null!;

    /// <summary>Builds it hidden.</summary>
    public void Create(UiRect stage, GuideKit kit)
    {
        Kit = kit;
        Root = UIFactory.CreateRect(stage, GetType().Name);
        UIFactory.Stretch(Root);
        Draw();
        Root.Owner.Active = false;
    }

    private void Draw()
    {
        _fromRight = Loc.Rtl;
        Content = Kit.Layer(Root, "Content");
        Page = GuideKit.RectOf(Content);
        Kit.Current = this;
        Build();
        Kit.Current = null;
    }

    /// <summary>Leaves work until the page is first shown.</summary>
    public void Defer(Action attach) => _deferred.Add(attach);

    /// <summary>
    /// Called whenever the page is about to be shown. Some screens in the pictures lie the other way round in Arabic: after a
    /// change of language the page is built again.
    /// </summary>
    public void Enter()
    {
        if (_fromRight != Loc.Rtl)
        {
            Content.Owner.DestroyNow();
            _deferred.Clear();
            _entered = false;
            Draw();
        }
        if (_entered)
            return;
        _entered = true;
        foreach (Action attach in _deferred)
            attach();
    }

    protected abstract void Build();

    /// <summary>The picture depends on nothing but the time, which also jumps.</summary>
    /// <param name="time">Seconds into the loop, up to <see cref="Period"/>.</param>
    public abstract void Pose(float time);

    /// <summary>Fades the picture in at the start of its loop and out at its end.</summary>
    protected void FadeLoop(float time, float fade) => Content.Alpha = Anim.Window(time, 0f, Period, fade);
}
