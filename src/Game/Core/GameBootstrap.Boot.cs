/*
 * Builds the game as a fixed list of phases that Build runs in order, each filling fields that
 * later phases read. The map comes before the combat pools, the pools before the economy and the
 * bases, and the armies before the HUD that counts them. The spawn context is begun with the pools
 * and completed by the economy and base phases, so the armies are placed after those. FinishBoot
 * then stands the machine sides down and lets Begin choose between a staged screen, the title card
 * and an immediate round.
 */
namespace Drovnik;

/// <summary>The start of the game, phase by phase.</summary>
public sealed partial class GameBootstrap
{
    /// <summary>The sounds are made in the background while the phases before theirs go on.</summary>
    private Task _sounds = Task.CompletedTask;

    private void Build()
    {
        // Runs beside the phases below until BuildSound waits for it, so none of the phases before
        // that one may count on the sounds being ready.
        _sounds = Task.Run(SoundLibrary.Initialize);
        Phase(BootDiagnostics.FirstPhase, ApplyPlayerSettings);
        Phase("building meshes", BuildMeshes);
        Phase("building materials", BuildMaterials);
        Phase("lighting", BuildLighting);
        Phase("camera", BuildCamera);
        Phase("generating map", GenerateMap);
        Phase("combat pools", BuildCombatPools);
        Phase("economy", BuildEconomy);
        Phase("base and production", BuildBases);
        Phase("sound", BuildSound);
        Phase("fog of war", BuildFog);
        Phase("spawning armies", PlaceOpeningArmies);
        Phase("selection and markers", BuildSelection);
        Phase("building HUD", BuildOverlay);
        Phase("wiring input", WireInput);
        Phase("enemy ai", EnsureBrains);
        Phase("battle showcase", BuildShowcase);
        Phase("menus", BuildScreens);
        FinishBoot();
    }

    /// <summary>
    /// The name is set before the work starts, so when a phase throws, the diagnostics already name
    /// the phase that failed.
    /// </summary>
    private static void Phase(string name, Action work)
    {
        BootDiagnostics.SetPhase(name);
        work();
    }

    /// <summary>
    /// The detected tier decides the frame rate, which must be in Config before Quality and the
    /// FrameRateWatch take it from there. GenerateMap and BuildCombatPools read Tier again.
    /// </summary>
    private void ApplyPlayerSettings()
    {
        ChooseSkirmish();
        Tier = GraphicsTiers.Detect();
        Config.TargetFrameRate = GraphicsTiers.TargetFrameRate(Tier);
        Quality.FrameRate = Config.TargetFrameRate;
        Quality.ShadowDistance = Config.ShadowDistance;
        _frameRate = new FrameRateWatch(Config);
        _frameRate.CapRenderPixels(Tier);
    }

    /// <summary>The first battlefield is built for the first match already.</summary>
    private void ChooseSkirmish()
    {
        // The wish is written to Match first and then copied to Config, because GenerateMap reads
        // Config while ApplyChosenMap later compares the standing map with Match. If the two
        // differed, the first match would build the battlefield a second time.
        SkirmishOptions wish = SkirmishOptions.FromCommandLine(Config);
        (Match.MapIndex, Match.MapSizeIndex) = (wish.Map, wish.MapSize);
        (Config.MapIndex, Config.MapSize) = (Match.MapIndex, Match.MapSize);
        // Set directly and not through SetDifficulty, which also calls the UI, and that is created
        // only in BuildOverlay.
        Config.EnemyDifficulty = wish.Level;
        Match.SetSeatCount(wish.Sides);
        // Marks the playing sides and sets Config.StartAreas from the seat count, both of which
        // must be settled before the map and the reserves are made.
        RefreshMatchShape();
    }

    private void BuildMeshes()
    {
        _models = new ModelLibrary();
        UIThumbnails.Initialize(_models);
    }

    private void BuildMaterials()
    {
        _materials = MaterialLibrary.Of(Config);
    }

    private void BuildLighting()
    {
        Atmosphere = CreateChild<Atmosphere>("Atmosphere");
        Atmosphere.Initialize(Config);
    }

    private void BuildCamera()
    {
        CameraRig = CreateChild<RTSCameraController>("CameraRig");
        _camera = new SceneObject("Main Camera", CameraRig.Owner).Add<Camera>(camera =>
        {
            camera.ClearColor = Config.SkyHorizon;
            camera.FieldOfView = Config.FieldOfView;
            camera.Near = 0.3f;
            camera.Far = 600f;
        });
        // The atmosphere was made one phase earlier, without a camera, so it gets its camera here.
        Atmosphere.BindCamera(_camera);
    }

    /// <summary>
    /// Needs the meshes, materials, sun and camera of the phases before. The camera rig, though
    /// created earlier, is initialized only here, where there is ground to give it.
    /// </summary>
    private void GenerateMap()
    {
        SceneObject world = new("World", Owner);
        Map = new MapGenerator();
        Map.Generate(Config, _models, _materials, world);
        world.GetInChildren<SkyDomeFollow>()?.SetTarget(_camera.Owner);
        GraphicsTiers.Apply(Tier, Config, Atmosphere.Sun, TerrainMaterial);
        CameraRig.Initialize(Config, _camera);
        CameraRig.SetGround(Map.Height);
    }

    /// <summary>
    /// The order inside follows the arguments: projectiles are handed the effects, and the spawn
    /// context at the end collects everything made above it.
    /// </summary>
    private void BuildCombatPools()
    {
        Units = CreateChild<UnitRegistry>("Units");

        Effects = CreateChild<EffectPool>("Effects");
        Effects.Initialize(_models, _materials, Map.Height, Config, Config.EffectPoolSize);
        Effects.HotBoost = Atmosphere.HighQuality ? EffectPool.GlowingBoost : 1f;
        Lights = CreateChild<LightPool>("BattleLights");
        // A phone gets the mobile number of lights whatever its tier, and so does any other device
        // on the low tier.
        Lights.Initialize(Device.IsPhone || Tier == GraphicsTier.Low ? Config.BattleLightsMobile : Config.BattleLights);
        Effects.Lights = Lights;
        Effects.Jolt = CameraRig.Shake;

        Tracks = CreateChild<TrackMarks>("TrackMarks");
        Tracks.Initialize(Map.Height, _materials.Tracks, Config.TrackMarkCapacity, Config.TrackMarkSeconds);

        Projectiles = CreateChild<ProjectilePool>("Projectiles");
        Projectiles.Initialize(_models, _materials, Config, Effects, Config.ProjectilePoolSize);
        // Units is looked up when a blast happens; the null for except means that no unit is
        // exempted from the shove.
        Projectiles.Blast = (point, radius, strength) => Units.ShoveAround(point, radius, strength, except: null);

        Popups = CreateChild<DamagePopupPool>("DamageNumbers");
        Popups.Initialize(_models, _materials, Config, _camera, Config.DamagePopupPoolSize);

        // Not complete yet: BuildEconomy adds Resources, Economy and Captures, and BuildBases adds
        // Buildings. A unit spawned before that would find those members unset.
        _spawn = new UnitSpawnContext
        {
            Config = Config,
            Models = _models,
            Materials = _materials,
            Ground = Map.Height,
            Obstacles = Map.Obstacles,
            Registry = Units,
            Projectiles = Projectiles,
            Effects = Effects,
            Popups = Popups,
            Camera = _camera,
            Tracks = Tracks,
        };
        _startingArmies = new StartingArmies(this, _spawn);
    }

    /// <summary>
    /// Ore fields and capture points are laid out from the generated map, and ApplyChosenMap
    /// repeats both layouts whenever the map is rebuilt. The profile must exist by the end of this
    /// phase, since BuildBases listens to Progress.
    /// </summary>
    private void BuildEconomy()
    {
        Economy = CreateChild<Economy>("Economy");
        Economy.Initialize(Config);

        Resources = CreateChild<ResourceMap>("Resources");
        Resources.Initialize(Config, _models, _materials, Map.Height);
        Resources.Generate(Map);
        _spawn.Resources = Resources;
        _spawn.Economy = Economy;

        Captures = CreateChild<CaptureMap>("CapturePoints");
        Captures.Initialize(Config, _models, _materials, Map.Height, Units);
        Captures.ResetForNewRound(Map);
        _spawn.Captures = Captures;

        _profile = new PlayerProfile();
        Progress = _profile.Progress;
    }

    private void BuildBases()
    {
        Buildings = CreateChild<BuildingRegistry>("Buildings");
        Buildings.SetScenery(Map);
        Buildings.Initialize(Config, _models, _materials, Map.Height, Map.Obstacles, Effects, _camera, DeployFromReserve,
            Units, Projectiles, Economy);
        // Buildings and resources refer to each other, so both are created first and then
        // introduced in both directions.
        Buildings.SetResources(Resources);
        Buildings.SetPopups(Popups);
        Resources.SetBuildings(Buildings);
        _spawn.Buildings = Buildings;

        Nav = new NavGrid(Map, Buildings);
        Units.Nav = Nav;
        // Comes after Buildings because EnsureReserves ends in ApplyArmies, which sets each side's
        // army there. SpawnArmies calls it again, which is harmless: a side that already has a
        // reserve keeps it.
        EnsureReserves();

        Placement = CreateChild<BuildingPlacement>("Placement");
        Placement.Initialize(Config, Buildings, _models, _materials, Map.Height, LocalTeam, Units, Economy);

        Director = CreateChild<MatchDirector>("Orders");
        Director.Initialize(this);

        Powers = CreateChild<SupportPowers>("SupportPowers");
        Powers.Initialize(Config, Buildings, Units, Projectiles, Effects, Map.Height);

        // Only a number from 1 to 65535 replaces the configured port; with 0, 70000 or no option
        // at all the configured one stays. It has to be settled before the session is initialized.
        if (CommandLine.Number("-dvkPort") is { } port and >= 1 and <= ushort.MaxValue)
            Config.NetworkPort = (ushort)port;
        Net = CreateChild<NetSession>("Session");
        Net.Initialize(this);
        Director.Sender = Net.SendCommand;
        // The event reports only later changes, so the present name is sent once by hand.
        NamePlayer();
        Progress.CallsignChanged += NamePlayer;
    }

    private void BuildSound()
    {
        // Blocks until the background work is done. A failure in it is thrown again here, as the
        // original exception, and so counts against the sound phase.
        _sounds.GetAwaiter().GetResult();
        Audio = CreateChild<AudioDirector>("Audio");
        Audio.Initialize(Config, Units, _camera);
    }

    private void BuildFog()
    {
        Fog = CreateChild<FogOfWar>("Fog");
        Fog.Initialize(Config, Units, Buildings, Map.Height, _materials, LocalTeam);
        Fog.SetScenery(Map, Resources.Owner);
        // Asked anew each time, so a mode set later by ApplyMatch counts without binding this
        // again.
        Fog.IsRule = () => Mode != MatchMode.Skirmish;
        Popups.Sees = Fog.IsShown;
        // Effects, lights and projectiles also show where the viewer's own support powers are
        // shelling, even under fog, while popups follow the fog alone. Fog.Viewer is read at each
        // call and so follows a change of the local side.
        Effects.Sees = Lights.Sees = Projectiles.Sees = point => Fog.IsShown(point) || Powers.IsShelling(Fog.Viewer, point);
        Audio.SetFog(Fog);
    }

    /// <summary>
    /// The units must stand before the camera snaps, since OpeningFocus takes the centre of the
    /// local army and falls back to the side's home when there are no units.
    /// </summary>
    private void PlaceOpeningArmies()
    {
        SpawnArmies();
        AimCameraForLocalSide();
        CameraRig.SnapTo(OpeningFocus());
    }

    private void BuildSelection()
    {
        Selection = CreateChild<SelectionManager>("Selection");
        Selection.Initialize(Units, _camera, Config);
        Selection.SetLocalTeam(LocalTeam);
        Markers = CreateChild<OrderMarkerPool>("OrderMarkers");
        Markers.Initialize(_models.OrderMarker, _materials.OrderMarker, Map.Height, 32);
        RallyPaths = CreateChild<RallyPathView>("RallyPaths");
        RallyPaths.Initialize(_models.OrderMarker, _materials.OrderMarker, Map.Height);
    }

    private void BuildOverlay()
    {
        UI = CreateChild<RTSUIManager>("HUDRoot");
        UI.Build(Units.AliveCount(LocalTeam), Units.HostileAliveCount(LocalTeam));
    }

    /// <summary>
    /// Ties together what the earlier phases made, so it needs the selection, fog, HUD, economy and
    /// bases to exist. RebindLocalTeam later repeats the parts that depend on the local side.
    /// </summary>
    private void WireInput()
    {
        Input = CreateChild<RTSInputRouter>("Input");
        Input.Initialize(Config, CameraRig, Selection, UI, Markers, Map.Height);
        Input.SetDirector(Director);
        Input.SetLocalTeam(LocalTeam);
        Input.SetPlacement(Placement);
        Input.SetResources(Resources);
        Input.SetRequests(new PlayerRequests(this));
        RTSTouchInput touch = Input.Owner.Add<RTSTouchInput>();
        touch.Handler = Input;
        touch.Config = Config;

        Selection.SetBuildings(Buildings);
        Selection.SetFog(Fog);
        Selection.Changed += RefreshSelectionReadout;
        Selection.BuildingChanged += UI.SetSelectedBuilding;
        Selection.BuildingChanged += RallyPaths.Show;

        UI.BindSelection(Selection);
        UI.BindBase(Buildings, Placement, ReserveOf(LocalTeam), Map.Height, Units, CameraRig, LocalTeam, Fog);
        UI.SetMinimapGround(Map.GroundColourAt);
        UI.BindEconomy(Economy, Resources);
        UI.BindPowers(Powers);
        UI.SetDifficulty(Config.EnemyDifficulty);
        UI.BoxModeChanged += on => touch.BoxSelectMode = on;
        Units.UnitDied += _ => UI.MarkUnits();

        Captures.BindPrizes(Economy, Popups, Effects, ZoneDeploy, HomeOf);
        _ = new BattleNews(this);
        Booking = new MatchBooking(this);
        // Nothing has raised Selection.Changed since the handler was added, so the readout is
        // filled once by hand.
        RefreshSelectionReadout();
    }

    private void BuildShowcase()
    {
        if (Config.AutoStartShowcase)
            OpenShowcase();
    }

    /// <summary>
    /// Without the lobby Screens stays null, and Begin then goes past the title card.
    /// </summary>
    private void BuildScreens()
    {
        if (!Config.ShowLobby)
            return;

        Screens = new ScreenFlow(this);
        Screens.Build();
    }

    private void NamePlayer() => Net.SetPlayerName(Progress.DisplayName(NetSession.DeviceName()));

    private void OpenShowcase()
    {
        Showcase = CreateChild<BattleShowcase>("Showcase");
        Showcase.Initialize(Config, Units, Selection, CameraRig, Input, Map);
    }

    /// <summary>
    /// Does nothing when no showcase is open; clearing the property keeps a destroyed one from
    /// being used again.
    /// </summary>
    private void CloseShowcase()
    {
        Showcase?.Owner.DestroyNow();
        Showcase = null;
    }

    private void FinishBoot()
    {
        UI.SetRoundState(Round, RoundNumber);
        // SpawnArmies and the enemy ai phase have already given the machine sides brains. They
        // must be stood down before Begin, which may start a round at once.
        StandDownBrains();
        Fog.Sweep();
        // The sampler stays out when the bench or the audit is requested, even if its own option
        // is given.
        if (CommandLine.Has("-dvkPerf") && !DevBench.Requested && !DevAudit.Requested)
        {
            PerfSampler sampler = Owner.Add<PerfSampler>();
            sampler.LogEvery = 5f;
            sampler.Begin();
        }

        if (CommandLine.Number(StagedForces.Option) is { } forces)
            Owner.Add<StagedForces>().Initialize(this, (int)forces);

        _profile!.KeepCopy();
        Log.Info("[Drovnik] Boot: " + BootDiagnostics.Summary());
        Log.Info("[Drovnik] Ready - " + DescribeMatch());
        Begin();
        if (DevBench.Requested)
            Owner.Add<DevBench>();
        if (DevAudit.Requested)
            Owner.Add<DevAudit>();
        // At most one of the two network tests is added; when both are requested, DevNetTest wins.
        if (DevNetTest.Requested)
            Owner.Add<DevNetTest>();
        else if (DevOnlineTest.Requested)
            Owner.Add<DevOnlineTest>();
    }

    /// <summary>With the title card, unless the program was started for a battle or to look at something.</summary>
    private void Begin()
    {
        if (StagedScreen.Show(this))
            return;

        // Any one of these options skips the title card. With "-dvkMap" given, for example, the
        // round starts at once if AutoStartRound is on, and otherwise nothing is started here.
        string[] forBattle = ["-dvkMap", "-dvkSize", "-dvkPlayers", "-dvkLevel", StagedForces.Option, "-dvkShot", "-dvkBench", DevAudit.Option];
        if (Screens != null && !forBattle.Any(CommandLine.Has) && !DevNetTest.Requested && !DevOnlineTest.Requested)
            Run(Screens.RaiseCurtain());
        else if (Config.AutoStartRound)
            Deploy();
    }

    private string DescribeMatch()
    {
        string bases = Config.BaseBuilding ? $"{Buildings.CountAlive(LocalTeam)} of {Buildings.Capacity} slots" : "off";
        string ai = EnemyAI == null ? "off" : Config.EnemyDifficulty.ToString();
        return $"terrain {Map.TerrainTriangles} tris, {Map.PropCount} props, "
            + $"{PlayingCount} sides, {Map.StartCount} yards, "
            + $"{Units.TotalCount(LocalTeam)} mine vs {Units.HostileTotalCount(LocalTeam)} theirs, "
            + $"{Map.Obstacles.Count} obstacles, base {bases}, "
            + $"enemy AI {ai}, enemy base {(EnemyBase == null ? "off" : "on")}, lobby {(Screens == null ? "off" : "on")}.";
    }
}
