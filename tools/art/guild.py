import math
out = '../../assets/Guild/'
D='#1b2230'
SH='M64 6 L112 18 V62 C112 92 92 112 64 122 C36 112 16 92 16 62 V18 Z'
def w(n,b): open(out+n+'.svg','w').write('<svg xmlns="http://www.w3.org/2000/svg" width="192" height="192" viewBox="0 0 128 128">\n'+b+'\n</svg>\n')
def P(d,o): return '<path d="%s" fill="#fff" fill-opacity="%g"/>'%(d,o)
def bez(p0,p1,p2,p3): return [tuple((1-t)**3*p0[k]+3*(1-t)**2*t*p1[k]+3*(1-t)*t*t*p2[k]+t**3*p3[k] for k in (0,1)) for t in [i/60 for i in range(61)]]
def lin(a,b): return [(a[0]+(b[0]-a[0])*i/60,a[1]+(b[1]-a[1])*i/60) for i in range(61)]
rim=lin((64,6),(112,18))+lin((112,18),(112,62))+bez((112,62),(112,92),(92,112),(64,122))+bez((64,122),(36,112),(16,92),(16,62))+lin((16,62),(16,18))+lin((16,18),(64,6))
def edge(deg):
    return min(rim,key=lambda p:abs((math.degrees(math.atan2(p[1]-62,p[0]-64))-deg+180)%360-180))
fields=[('#d8483c','#8f2328','band'),('#3f86d6','#1f4b94','chevron'),('#4aa860','#22663c','split'),('#e0a02e','#a4601a','rays'),('#7d57c2','#472c86','cross'),('#4a5568','#252d3d','stripes')]
for i,(a,b,p) in enumerate(fields):
    pat={'band':P('M112 24 V50 L25 93 C19 84 16 74 16 64 Z',.17),
     'chevron':P('M16 62 L64 34 L112 62 C112 72 110 80 107 86 L64 60 L21 86 C18 80 16 72 16 62 Z',.17),
     'split':P('M64 6 L112 18 V62 C112 92 92 112 64 122 Z',.15),
     'rays':''.join(P('M64 62 L'+' L'.join('%.1f %.1f'%edge(k*36+t*6) for t in range(4))+' Z',.17) for k in range(10)),
     'cross':P('M53 8.8 L64 6 L75 8.8 V117.4 L64 122 L53 117.4 Z',.14)+P('M16 42 H112 V62 L111.6 66 H16.4 L16 62 Z',.14),
     'stripes':P('M16 24 H112 V38 H16 Z M16 52 H112 V62 L111.6 66 H16.4 L16 62 Z M21 84 H107 L100 97 H28 Z',.13)}[p]
    w(f'field-{i+1}',f'''<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{a}"/><stop offset="1" stop-color="{b}"/></linearGradient></defs>
<path d="{SH}" fill="url(#g)"/>{pat}{P('M64 6 L112 18 V34 C92 22 36 22 16 34 V18 Z',.16)}''')
frames=[('#c9d2df','#79869b'),('#d99a5b','#8a5326'),('#ffd75e','#b57a14'),('#7fe0d2','#2a8f86'),('#f08a7a','#a23a35'),('#c9a2ff','#6c3fc0')]
for i,(a,b) in enumerate(frames):
    extra=['','<circle cx="64" cy="8" r="6"/>','<path d="M48 10 L54 -2 L64 7 L74 -2 L80 10 Z" transform="translate(0 4)"/>','<circle cx="16" cy="18" r="6"/><circle cx="112" cy="18" r="6"/><circle cx="64" cy="120" r="6"/>','<path d="M4 40 L16 34 V56 Z M124 40 L112 34 V56 Z M4 62 L16 58 V80 Z M124 62 L112 58 V80 Z"/>','<path d="M64 0 L70 10 L64 18 L58 10 Z M14 10 L20 18 L14 26 L8 18 Z M114 10 L120 18 L114 26 L108 18 Z M64 112 L70 120 L64 127 L58 120 Z"/>'][i]
    w(f'frame-{i+1}',f'''<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{a}"/><stop offset="1" stop-color="{b}"/></linearGradient></defs>
<path d="{SH}" fill="none" stroke="{D}" stroke-width="11" stroke-linejoin="round"/>
<path d="{SH}" fill="none" stroke="url(#g)" stroke-width="7" stroke-linejoin="round"/>
<path d="{SH}" fill="none" stroke="#fff" stroke-opacity=".45" stroke-width="1.6" transform="translate(64 62) scale(.965) translate(-64 -62)"/>
<g fill="url(#g)" stroke="{D}" stroke-width="2.5" stroke-linejoin="round">{extra}</g>''')
def star(n,R,r,cx=64,cy=62,rot=-90):
    return 'M'+' L'.join('%.1f %.1f'%(cx+(R if k%2==0 else r)*math.cos(math.radians(rot+k*180/n)),cy+(R if k%2==0 else r)*math.sin(math.radians(rot+k*180/n))) for k in range(2*n))+' Z'
gear='M'+' L'.join('%.1f %.1f'%(64+q*math.cos(math.radians(t)),62+q*math.sin(math.radians(t))) for k in range(8) for q,t in ((32,k*45-12),(32,k*45+12),(24,k*45+16),(24,k*45+29)))+' Z M64 51 a11 11 0 1 0 .1 0 Z'
signs=[
 star(5,34,14),
 'M72 26 L40 68 H60 L52 98 L88 54 H67 Z',
 'M64 28 C42 28 34 44 36 58 C37 67 44 70 46 74 V86 H82 V74 C84 70 91 67 92 58 C94 44 86 28 64 28 Z M52 52 a7.5 7.5 0 1 0 .1 0 Z M76 52 a7.5 7.5 0 1 0 .1 0 Z M64 66 L69 75 H59 Z',
 gear,
 'M64 26 a9 9 0 0 1 5 16.5 V48 H80 V56 H69 V84 C80 82 87 75 88 66 L82 68 L91 54 L99 69 L95 68 C94 84 80 95 64 98 C48 95 34 84 33 68 L29 69 L37 54 L46 68 L40 66 C41 75 48 82 59 84 V56 H48 V48 H59 V42.5 A9 9 0 0 1 64 26 Z M64 31 a4 4 0 1 0 .1 0 Z',
 'M34 46 L49 60 L64 34 L79 60 L94 46 L88 84 H40 Z M40 88 H88 V95 H40 Z',
 'M66 24 C70 42 90 48 88 72 C87 88 76 97 64 97 C50 97 40 87 40 73 C40 62 48 57 50 46 C56 50 58 55 58 59 C65 51 67 38 66 24 Z M64 66 C60 74 55 76 55 83 C55 88 59 91 64 91 C69 91 73 88 73 82 C73 76 67 73 64 66 Z',
 'M36 30 L72 68 L78 62 L83 67 L76 74 L88 88 L82 94 L69 81 L62 88 L57 83 L63 77 L30 40 L30 30 Z M92 30 H98 V40 L80 60 L73 53 Z M57 67 L64 74 L52 86 L46 94 L40 88 L52 74 Z',
 'M30 40 C46 42 56 48 64 60 C72 48 82 42 98 40 C97 52 92 58 85 61 C88 64 84 71 76 72 C78 78 72 82 68 81 L64 95 L60 81 C56 82 50 78 52 72 C44 71 40 64 43 61 C36 58 31 52 30 40 Z',
 'M40 32 H50 V41 H59 V32 H69 V41 H78 V32 H88 V54 L81 60 V86 L88 95 H40 L47 86 V60 L40 54 Z M59 95 V80 a5 5 0 0 1 10 0 V95 Z',
 'M64 58 C76 58 86 72 85 83 C84 93 73 92 64 88 C55 92 44 93 43 83 C42 72 52 58 64 58 Z M41 46 a8 10 -15 1 0 .1 0 Z M55 30 a8 11 0 1 0 .1 0 Z M73 30 a8 11 0 1 0 .1 0 Z M87 46 a8 10 15 1 0 .1 0 Z',
 'M30 70 L36 62 H46 L50 52 H74 L78 56 H100 V62 H79 L82 62 H92 L98 70 L94 80 H34 Z M38 84 H90 a6 6 0 0 1 0 11 H38 a6 6 0 0 1 0 -11 Z']
for i,p in enumerate(signs):
    w(f'sign-{i+1}',f'''<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#ffffff"/><stop offset="1" stop-color="#ffe3a3"/></linearGradient></defs>
<path d="{p}" fill="{D}" fill-opacity=".45" fill-rule="evenodd" transform="translate(0 4)"/>
<path d="{p}" fill="url(#g)" stroke="{D}" stroke-width="3.5" stroke-linejoin="round" fill-rule="evenodd"/>''')
